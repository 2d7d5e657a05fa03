/** Lets browsers notice and load a newer build on the server. Phones load no code from a server. */
export const deployedBuild = {
  /** Whether the server has another build than the running one. */
  isNewer: async () => false,
  reload() {},
};
