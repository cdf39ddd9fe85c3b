/**
 * Short forms of a user for other records and for searches; the display name is `name` in one and
 * `nick` in the other.
 */
export interface UserRef {
  id: number;
  name: string;
  avatar: string;
  urlIdentifier?: string | null;
}

export interface UserSearchResult {
  id: number;
  nick: string;
  avatar: string;
  banner: string;
  biography?: string;
  urlIdentifier?: string | null;
}
