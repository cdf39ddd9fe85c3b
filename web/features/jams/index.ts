/** What other features may use of the jams. */
export { type JamStatus, deriveJamStatus } from './status/derive-jam-status';
