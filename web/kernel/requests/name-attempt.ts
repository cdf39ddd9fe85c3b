/** A name by which the server knows again what it has got already, though no answer came. */
export const nameAttempt = (): string => crypto.getRandomValues(new Uint32Array(4)).join('-');
