/**
 * What users decide about their public profile. Whoever adds a field begins here: the compiler then
 * names every form, check, request and column that is still without it.
 */
export type ProfileField =
  | 'nick'
  | 'biography'
  | 'avatar'
  | 'banner'
  | 'urlIdentifier'
  | 'country'
  | 'interests'
  | 'web'
  | 'twitter'
  | 'youtube';
