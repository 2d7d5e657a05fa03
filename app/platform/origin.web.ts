/** Where the local backend answers when the build names no other: it serves the page itself. */
export const localBackend = typeof location === 'undefined' ? 'http://localhost:8700' : location.origin;
