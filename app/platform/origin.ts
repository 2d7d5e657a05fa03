/** Where the local backend answers when the build names no other. */
export const localBackend = 'http://localhost:8700';
