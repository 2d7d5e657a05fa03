/** The page that the server offers now, with which browsers notice a newer build. Phones load no code from a server. */
export const deployedBuild = {
  /** Whether the server has another build than the one that runs. */
  isOutdated: async () => false,
  reload() {},
};
