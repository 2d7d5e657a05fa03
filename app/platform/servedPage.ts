/** The application's own code, which phones hold whole. */
export const servedPage = {
  /** Whether the server has another build than the one that runs. */
  isAnother: async () => false,
  loadAnew() {},
};
