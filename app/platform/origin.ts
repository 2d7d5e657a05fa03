/** The address of the local backend, used if the build names no other one. */
export const localBackend = 'http://localhost:8700';
