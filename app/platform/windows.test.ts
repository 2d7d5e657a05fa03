import type {Windows} from './windows';

test('if the browser refuses locks, the window behaves like the only one', async () => {
  const refuse = () => Promise.reject(new Error('denied'));
  Object.assign(globalThis, {navigator: {locks: {request: refuse, query: refuse}}});
  const {windows}: {windows: Windows} = require('./windows.web');
  expect(await windows.takeSlot()).toBe(0);
  expect([await windows.isAlone(), await windows.inOneWindow('text', async () => 'saved')]).toEqual([true, 'saved']);
});

test('a window works without a channel to the others', () => {
  const BroadcastChannel = jest.fn(() => {
    throw new Error('The operation is insecure');
  });
  Object.assign(globalThis, {BroadcastChannel});
  const {windows}: {windows: Windows} = require('./windows.web');
  windows.onSignOut(() => {})();
  windows.announceReleasedDrafts();
  expect(BroadcastChannel).toHaveBeenCalled();
});
