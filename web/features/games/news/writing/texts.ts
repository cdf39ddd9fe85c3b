/** Title and text of the message after a post has been saved. */
export const SAVED = [
  $localize`:@@games.success:Success`,
  $localize`:@@games.writing.saved:Publication posted correctly`,
] as const;
