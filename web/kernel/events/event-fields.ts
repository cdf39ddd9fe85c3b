/**
 * What those who look after an event decide about it. Whoever adds a field begins here: the compiler
 * then names every form, check, request and column that is still without it.
 */
export type EventField =
  | 'name'
  | 'description'
  | 'url'
  | 'icon'
  | 'banner'
  | 'homeBanner'
  | 'primaryColor'
  | 'secondaryColor'
  | 'eventKey'
  | 'country'
  | 'instagramLink'
  | 'twitterLink'
  | 'webLink'
  | 'startDate'
  | 'endDate';
