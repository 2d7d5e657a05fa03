import {mayKnowSession} from './pageLogin';

jest.mock('@/app/environment', () => ({LEAN: {}}));
const site = jest.requireMock('@/app/environment');

const lists = (...hosts: string[]) => hosts.flatMap(host => [`http://${host}/`, `https://${host}/`]);

test.each([
  ['https://wexa.test/story', true],
  ['https://www.wexa.test/', true],
  ['https://shop.test/item?id=1', true],
  ['http://wexa.test/story', false],
  ['http://shop.test/', false],
  ['https://wexa.test.evil.test/', false],
  ['https://wexa.test@evil.test/', false],
  ['https://evil.test/?next=https://wexa.test/', false],
  ['https://api.test/files/a.html', false],
  ['', false],
])('with a real backend, %s may know the session: %s', (address, expected) => {
  site.LEAN.serverURL = 'https://api.test';
  site.WEB_WHITE_LIST = lists('wexa.test', 'www.wexa.test', 'shop.test', 'api.test');
  expect(mayKnowSession(address)).toBe(expected);
});

test.each([
  ['http://localhost:8700/prod/vip-detail/vip_detail.html?userId=1', true],
  ['http://localhost:8700/files/5f1c.html', false],
  ['http://localhost:8700//files/5f1c.html', false],
  ['http://localhost:87001/', false],
  ['http://shop.test/', false],
])('with the local backend, %s may know the session: %s', (address, expected) => {
  site.LEAN.serverURL = 'http://localhost:8700';
  site.WEB_WHITE_LIST = lists('localhost:8700', 'shop.test');
  expect(mayKnowSession(address)).toBe(expected);
});
