const BUILT_FILES = /[\w-]+-[0-9a-f]{32}\.js/g;

/** The page as the server has it now. Empty if the network fails, even halfway. */
const readPage = () =>
  fetch(location.href, {cache: 'no-cache'})
    .then(answer => answer.text())
    .catch(() => '');

export const deployedBuild = {
  /** Whether the served page names a script file that isn't running. Otherwise a reload would change nothing. */
  async isOutdated() {
    const served = await readPage();
    const running = [...document.scripts].map(({outerHTML}) => outerHTML).join();
    return (served.match(BUILT_FILES) ?? []).some(file => !running.includes(file));
  },
  reload: () => location.reload(),
};
