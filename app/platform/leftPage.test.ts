test('in Safari nothing of a page that was left stays in a database, or gets there', async () => {
  const listeners = new Map<string, (event: object) => void>();
  Object.assign(globalThis, {
    navigator: {vendor: 'Apple Computer, Inc.'},
    document: {documentElement: {}},
    addEventListener: (name: string, listener: () => void) => listeners.set(name, listener),
  });
  const {untilLeft}: typeof import('./leftPage') = require('./leftPage');
  const begun: {abort: jest.Mock}[] = [];
  const store = untilLeft(async (_mode, use) => {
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
  // nobody takes it for a refusal when the page shows once more
  breakOff(new Error('aborted'));
  await new Promise(setImmediate);
  expect(settled).not.toHaveBeenCalled();
});
