/*
 * Checks the input for creating and changing a jam, then hands it to JamsService. Creation demands
 * the main fields, while a change nests its fields under props and leaves each of them optional,
 * so that jamId stays apart from what is to change. Both tables share the constants below and are
 * held to JamField by satisfies, so a field added to that type stops compilation until both tables
 * handle it.
 */
import { Service } from '@angular/core';
import {
  boolean,
  clearableText,
  each,
  isFile,
  isKebabCase,
  list,
  must,
  oneOf,
  optional,
  text,
  unchecked,
  url,
  wholeNumber,
} from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { JamField } from '@kernel/jams/jam-fields';
import { JamsService, VOTING_SCOPES, VOTING_TYPES } from '@kernel/ports/jams.service';
import type { Jam } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';

/**
 * Creation uses this check as it is; a change wraps it in optional, so a new icon is needed only
 * when there is one to replace.
 */
const icon = must<File>('Icon must be a file', isFile);
const banner = must<File>('Banner must be a file', isFile);
/**
 * Number.isSafeInteger refuses 1.5, NaN and the text "3", and does not convert anything.
 */
const editionOf = must<number>('Edition Of must be a valid number', Number.isSafeInteger);
/**
 * These two reach the port with a compile-time type only, in creation and change alike.
 */
const asGiven = {
  customFields: unchecked<JamCustomField[] | undefined>(),
  winnerTrophyImage: unchecked<File | undefined>(),
};

/**
 * The url check lets an empty text through, and the address becomes a NonEmptyString only in the
 * last function, when the input is handed over. Hosts, invitationCode and attempt are not jam
 * fields, which is why satisfies names them separately.
 */
@Service()
export class CreateJamUseCase extends useCase(
  JamsService,
  {
    icon,
    banner,
    hiddenVotes: boolean,
    isPrivate: boolean,
    automaticFinish: boolean,
    maxWinners: must<number>('Max winners must be a valid number', Number.isSafeInteger),
    tags: optional(list<string>()),
    votingType: oneOf(VOTING_TYPES, '{} must be none, single or rating'),
    votingScope: oneOf(VOTING_SCOPES, '{} must be all, participants or hosts'),
    votingCategories: optional(list<string>()),
    hosts: optional(list<number>()),
    url: must<string>('Url must be kebab case', (url) => !url || isKebabCase(url)),
    editionOf: optional(editionOf),
    ...each(['description', 'name', 'primaryColor', 'secondaryColor', 'text', 'timeZone'], text),
    ...each(
      ['endDate', 'startDate', 'invitationCode', 'votingEnd', 'votingStart', 'attempt'],
      optional(text),
    ),
    ...asGiven,
  } satisfies Record<JamField | 'hosts' | 'invitationCode' | 'attempt', unknown>,
  // Only the texts' own checks tell whether there is an address at all.
  (jamsService, jam) => jamsService.create({ ...jam, url: new NonEmptyString({ value: jam.url }) }),
) {}

/** Changes only what is given. */
@Service()
export class UpdateJamUseCase extends useCase(
  JamsService,
  {
    jamId: wholeNumber,
    props: record({
      icon: optional(icon),
      banner: optional(banner),
      votingCategories: optional(list<string>()),
      newHosts: optional(list<number>()),
      url: optional(url),
      // Null ends the tie to the jam that this one continues.
      editionOf: (id: number | null | undefined, field: string) =>
        id === null ? null : optional(editionOf)(id, field),
      tags: optional(list<string>()),
      ...each(
        ['description', 'name', 'primaryColor', 'secondaryColor', 'text', 'timeZone'],
        optional(text),
      ),
      ...each(['startDate', 'endDate', 'votingStart', 'votingEnd'], clearableText),
      ...each(['hiddenVotes', 'isPrivate', 'automaticFinish'], unchecked<boolean | undefined>()),
      maxWinners: optional(unchecked<number>()),
      votingType: optional(unchecked<Jam['votingType']>()),
      votingScope: optional(unchecked<Jam['votingScope']>()),
      ...asGiven,
    } satisfies Record<JamField | 'newHosts', unknown>),
  },
  (jamsService, changes) => jamsService.update(changes),
) {}
