/** Base of the abstract back-end services; the application root binds each to its implementation. */
export abstract class Port {}

/** Size in bytes of one part when a game build is uploaded in parts. */
export const UPLOAD_PART_SIZE = 10 * 1024 * 1024;
