/** The server refuses that somebody takes themself off the people who run a thing. */
export class OwnRemovalError extends Error {
  constructor() {
    super($localize`:@@backend.cannotRemoveYourself:You can't remove yourself!`);
  }
}
