/** What a build that is played in a page may hold: it lies unpacked on the server. */
export const MAX_HTML_FILES = 10_000;
export const MAX_HTML_MEGABYTES = 500;
