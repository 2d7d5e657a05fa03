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
  return {
    restore: restorePageEndWrites,
    end: (persisted = false) => page.dispatchEvent(Object.assign(new Event('pagehide'), {persisted})),
  };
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

/** A fake IndexedDB table whose writes take `turns` microtasks. */
function openTable(texts = new Map<string, any>(), turns = 1) {
  const set = async (key: string, text: unknown) => {
    for (let turn = 0; turn < turns; turn += 1) await undefined;
    texts.set(key, text);
  };
  return {
    texts,
    get: async (key: string) => texts.get(key),
    set,
    update: async (key: string, change: (text: any) => unknown) => set(key, change(texts.get(key))),
  };
}

test('texts that a page stored as it ended in Safari are restored completely, even if two windows open at once', async () => {
  const {restore, end} = openPage('Apple Computer, Inc.');
  end();
  const {texts, ...table} = openTable();
  await Promise.all([restore(table), restore(openTable(texts, 20))]);
  expect([texts.get('one'), texts.get('two')]).toEqual(['一', '二']);
  // a second `pagehide` stores nothing: another window may have newer text by then
  end();
  expect(Object.keys(localStorage)).toEqual([]);

  openPage('Apple Computer, Inc.').end();
  const fail = async () => {
    throw new Error('full');
  };
  await restore({get: fail, set: fail, update: fail});
  expect(Object.keys(localStorage)).toEqual([]);
});

test.each([
  ['Chromium', 'Google Inc.', undefined],
  ['Firefox', '', undefined],
  ['Safari', 'Apple Computer, Inc.', '旧'],
])('%s restores a text that an earlier version stored only if it is up to date', async (_browser, vendor, restored) => {
  localStorage.setItem('wexa-left:one', '旧');
  const {texts, ...table} = openTable();
  await openPage(vendor).restore(table);
  expect([texts.get('one'), Object.keys(localStorage)]).toEqual([restored, []]);
});

test('after a crash of Chromium, a text that was already restored doesn’t replace a newer one', async () => {
  const {restore, end} = openPage('Google Inc.');
  end();
  const beforeCrash = {...localStorage};
  const {texts, ...table} = openTable();
  await restore(table);
  expect([texts.get('one'), texts.get('two'), Object.keys(localStorage)]).toEqual(['一', '二', []]);
  texts.set('one', '一二三');
  texts.delete('two');
  Object.assign(localStorage, beforeCrash);
  await restore(table);
  expect([texts.get('one'), texts.has('two'), Object.keys(localStorage)]).toEqual(['一二三', false, []]);
  // the next text is restored, even if the device's clock was set back
  jest.spyOn(Date, 'now').mockReturnValue(5);
  end();
  jest.restoreAllMocks();
  await restore(table);
  expect([texts.get('one'), texts.get('two')]).toEqual(['一', '二']);
});

test('a page that Chromium keeps, and may continue, stores nothing', () => {
  const {end} = openPage('Google Inc.');
  end(true);
  expect(Object.keys(localStorage)).toEqual([]);
  end();
  expect(Object.keys(localStorage)).toHaveLength(2);
});
