/** The address of the local backend, used if the build names no other one. It also serves the page. */
export const localBackend = typeof location === 'undefined' ? 'http://localhost:8700' : location.origin;
