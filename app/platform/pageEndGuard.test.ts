test('in Safari, a page that was left aborts its database transactions and begins no others', async () => {
  const listeners = new Map<string, (event: object) => void>();
  Object.assign(globalThis, {
    navigator: {vendor: 'Apple Computer, Inc.'},
    document: {documentElement: {}},
    addEventListener: (name: string, listener: () => void) => listeners.set(name, listener),
  });
  const {suspendAfterPageEnd}: typeof import('./pageEndGuard') = require('./pageEndGuard');
  const begun: {abort: jest.Mock}[] = [];
  const store = suspendAfterPageEnd(async (_mode, use) => {
    const transaction = {abort: jest.fn()};
    begun.push(transaction);
    return use({transaction} as unknown as IDBObjectStore);
  });
  const isAborted = () => begun.map(({abort}) => abort.mock.calls.length);

  await store('readwrite', () => 'written');
  let breakOff = (_error: Error) => {};
  const settled = jest.fn();
  const broken = store('readwrite', () => new Promise((_, reject) => (breakOff = reject)));
  broken.then(settled, settled);
  listeners.get('pagehide')?.({persisted: true});
  expect(isAborted()).toEqual([0, 1]);
  const late = jest.fn();
  store('readwrite', late);
  expect([isAborted(), late.mock.calls]).toEqual([[0, 1, 1], []]);
  // the aborted transaction isn't reported as a failure if the page shows again
  breakOff(new Error('aborted'));
  await new Promise(setImmediate);
  expect(settled).not.toHaveBeenCalled();
});
