const BUILT_FILES = /[\w-]+-[0-9a-f]{32}\.js/g;

/** What would come if the page were loaded anew; nothing without a network, also when it goes halfway. */
const readPage = () =>
  fetch(location.href, {cache: 'no-cache'})
    .then(answer => answer.text())
    .catch(() => '');

export const servedPage = {
  /** A build may differ in any of the files that its page names; one that names only those that run would change nothing. */
  async isAnother() {
    const served = await readPage();
    const running = [...document.scripts].map(({outerHTML}) => outerHTML).join();
    return (served.match(BUILT_FILES) ?? []).some(file => !running.includes(file));
  },
  loadAnew: () => location.reload(),
};
