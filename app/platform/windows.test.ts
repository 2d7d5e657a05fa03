import type {Windows} from './windows';

test('a browser that refuses its locks has one window', async () => {
  const refuse = () => Promise.reject(new Error('denied'));
  Object.assign(globalThis, {navigator: {locks: {request: refuse, query: refuse}}});
  const {windows}: {windows: Windows} = require('./windows.web');
  expect(await windows.takeDesk()).toBe(0);
  expect([await windows.isAlone(), await windows.inOneWindow('text', async () => 'saved')]).toEqual([true, 'saved']);
});

test('a window without a channel to others goes on', () => {
  const BroadcastChannel = jest.fn(() => {
    throw new Error('The operation is insecure');
  });
  Object.assign(globalThis, {BroadcastChannel});
  const {windows}: {windows: Windows} = require('./windows.web');
  windows.onLeft(() => {})();
  windows.tellWaiting();
  expect(BroadcastChannel).toHaveBeenCalled();
});
