/** As a build for this server has it. */
function buildFor(server: string): typeof import('./webAddress') {
  process.env.EXPO_PUBLIC_SERVER_URL = server;
  jest.resetModules();
  return require('./webAddress');
}

afterAll(() => {
  delete process.env.EXPO_PUBLIC_SERVER_URL;
});

const PAGE = '<html><head><title></title></head><img src="http://files.test/a.png"></html>';

test.each([
  ['https://api.test', true, 'https://api.test/a.png'],
  ['http://192.168.1.5:8700', false, 'http://192.168.1.5:8700/a.png'],
])('beside the server %s all is asked for over https', (server, isSafe, own) => {
  const {safeAddress, safePage} = buildFor(server);
  const given = [
    'http://files.test/a.png?x=http://b',
    'HTTP://files.test/',
    'data:image/png;base64,',
    'file:///a',
    own,
  ];
  const asked = ['https://files.test/a.png?x=http://b', 'https://files.test/', ...given.slice(2)];
  expect(given.map(safeAddress)).toEqual(asked);
  // what stands in the page is saved again
  expect(safePage(PAGE)).toContain('src="http://files.test/a.png"');
  expect(safePage(PAGE).includes('upgrade-insecure-requests')).toBe(isSafe);
});
