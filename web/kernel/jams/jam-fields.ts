/**
 * What hosts decide about their jam. Whoever adds a field begins here: the compiler then names every
 * form, check, request and column that is still without it.
 */
export type JamField =
  | 'name'
  | 'description'
  | 'text'
  | 'url'
  | 'icon'
  | 'banner'
  | 'winnerTrophyImage'
  | 'primaryColor'
  | 'secondaryColor'
  | 'tags'
  | 'timeZone'
  | 'startDate'
  | 'endDate'
  | 'votingStart'
  | 'votingEnd'
  | 'votingType'
  | 'votingScope'
  | 'votingCategories'
  | 'maxWinners'
  | 'hiddenVotes'
  | 'automaticFinish'
  | 'isPrivate'
  | 'customFields'
  | 'editionOf';
