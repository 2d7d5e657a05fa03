const unwritten = (): [string, string][] => [
  ['one', '一'],
  ['two', '二'],
];

function openPage(vendor: string) {
  const page = new EventTarget();
  Object.assign(globalThis, {navigator: {vendor}, addEventListener: page.addEventListener.bind(page)});
  jest.resetModules();
  const {writeAtPageEnd, restorePageEndWrites}: typeof import('./pageEndWrites.web') = require('./pageEndWrites.web');
  writeAtPageEnd(unwritten);
  return {restore: restorePageEndWrites, end: () => page.dispatchEvent(new Event('pagehide'))};
}

beforeEach(() => {
  const {prototype} = class {
    getItem(name: string) {
      return (this as any)[name] ?? null;
    }
    setItem(name: string, text: string) {
      (this as any)[name] = text;
    }
    removeItem(name: string) {
      delete (this as any)[name];
    }
  };
  Object.assign(globalThis, {localStorage: Object.create(prototype)});
});

test('texts that a page stored as it ended in Safari are restored completely, even if two windows open at once', async () => {
  const {restore, end} = openPage('Apple Computer, Inc.');
  end();
  const written: string[][] = [];
  const writer = (turns: number) => async (key: string, text: string) => {
    for (let turn = 0; turn < turns; turn += 1) await undefined;
    written.push([key, text]);
  };
  await Promise.all([restore(writer(1)), restore(writer(20))]);
  expect(new Map(written as [string, string][])).toEqual(
    new Map([
      ['one', '一'],
      ['two', '二'],
    ]),
  );
  // a second `pagehide` stores nothing: another window may have newer text by then
  end();
  expect(Object.keys(localStorage)).toEqual([]);

  openPage('Apple Computer, Inc.').end();
  await restore(async () => {
    throw new Error('full');
  });
  expect(Object.keys(localStorage)).toEqual([]);
});

test.each([
  ['Chromium', 'Google Inc.'],
  ['Firefox', ''],
])('%s stores nothing at the end of a page, and deletes what an older version stored', async (_browser, vendor) => {
  const {restore, end} = openPage(vendor);
  end();
  expect(Object.keys(localStorage)).toEqual([]);
  localStorage.setItem('wexa-left:one', '旧');
  const write = jest.fn();
  await restore(write);
  expect([write.mock.calls, Object.keys(localStorage)]).toEqual([[], []]);
});
