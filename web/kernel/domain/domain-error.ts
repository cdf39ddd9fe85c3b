/**
 * Base of every failure that the application raises itself.
 * Callers tell the kinds apart by class: `name` stays "Error", since pages show it.
 */
export class DomainError extends Error {}
