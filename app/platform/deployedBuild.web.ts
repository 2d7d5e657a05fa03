const BUILT_FILES = /[\w-]+-[0-9a-f]{32}\.js/g;

/** Returns the HTML that the server now has for this page, or an empty text if the network fails. */
const readPage = () =>
  fetch(location.href, {cache: 'no-cache'})
    .then(answer => answer.text())
    .catch(() => '');

export const deployedBuild = {
  /**
   * Whether the server's page names a script file that isn't running. If it names none, a reload would change nothing.
   */
  async isNewer() {
    const served = await readPage();
    const running = [...document.scripts].map(({outerHTML}) => outerHTML).join();
    return (served.match(BUILT_FILES) ?? []).some(file => !running.includes(file));
  },
  reload: () => location.reload(),
};
