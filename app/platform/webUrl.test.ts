/** Loads the module as in a build for this server. */
function buildFor(server: string): typeof import('./webUrl') {
  process.env.EXPO_PUBLIC_SERVER_URL = server;
  jest.resetModules();
  return require('./webUrl');
}

afterAll(() => {
  delete process.env.EXPO_PUBLIC_SERVER_URL;
});

const PAGE = '<html><head><title></title></head><img src="http://files.test/a.png"></html>';

test.each([
  ['https://api.test', true, 'https://api.test/a.png'],
  ['http://192.168.1.5:8700', false, 'http://192.168.1.5:8700/a.png'],
])('with the server %s, all other addresses are requested over https', (server, isSafe, own) => {
  const {secureUrl, securePage} = buildFor(server);
  const given = [
    'http://files.test/a.png?x=http://b',
    'HTTP://files.test/',
    'data:image/png;base64,',
    'file:///a',
    own,
  ];
  const asked = ['https://files.test/a.png?x=http://b', 'https://files.test/', ...given.slice(2)];
  expect(given.map(secureUrl)).toEqual(asked);
  // the URLs in the HTML stay the same, because an editor saves this HTML again
  expect(securePage(PAGE)).toContain('src="http://files.test/a.png"');
  expect(securePage(PAGE).includes('upgrade-insecure-requests')).toBe(isSafe);
});
