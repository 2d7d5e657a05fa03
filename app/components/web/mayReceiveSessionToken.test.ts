const SETTINGS = ['EXPO_PUBLIC_SERVER_URL', 'EXPO_PUBLIC_WEB_HOST', 'EXPO_PUBLIC_SHOP_HOST'] as const;

/**
 * Loads the app with these values for `SETTINGS`. `hasToken`: the page may receive the session token. `isLink`: links in
 * the app may open it.
 */
function accessOf(address: string, ...settings: string[]): {hasToken: boolean; isLink: boolean} {
  SETTINGS.forEach((name, at) => {
    process.env[name] = settings[at] ?? '';
  });
  jest.resetModules();
  const {WEB_WHITE_LIST} = require('@/app/environment');
  const hasToken = require('./mayReceiveSessionToken').mayReceiveSessionToken(address);
  return {hasToken, isLink: WEB_WHITE_LIST.some((start: string) => address.startsWith(start))};
}

afterAll(() => {
  for (const name of SETTINGS) delete process.env[name];
});

test.each([
  ['https://wexa.test/story', true],
  ['https://www.wexa.test/', true],
  ['http://wexa.test/story', false],
  ['https://wexa.test.evil.test/', false],
  ['https://wexa.test@evil.test/', false],
  ['https://evil.test/?next=https://wexa.test/', false],
  ['https://api.test/files/a.html', false],
  ['', false],
])('with a real backend, %s may receive the session token: %s', (address, expected) => {
  expect(accessOf(address, 'https://api.test', 'wexa.test', 'shop.test').hasToken).toBe(expected);
});

test.each([
  ['http://localhost:8700/prod/vip-detail/vip_detail.html?userId=1', true],
  ['http://localhost:8700/files/5f1c.html', false],
  ['http://localhost:8700//files/5f1c.html', false],
  ['http://localhost:87001/', false],
])('with the local backend, %s may receive the session token: %s', (address, expected) => {
  expect(accessOf(address, 'http://localhost:8700', '', 'shop.test').hasToken).toBe(expected);
});

test.each(['https://shop.test/item?id=1', 'http://shop.test/'])(
  'links can open the external shop’s page %s, which never gets the session token',
  address => {
    for (const build of [
      ['https://api.test', 'wexa.test', 'shop.test'],
      ['http://localhost:8700', '', 'shop.test'],
    ]) {
      expect(accessOf(address, ...build)).toEqual({hasToken: false, isLink: true});
    }
  },
);
