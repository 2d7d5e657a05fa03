import {leaveAtEnd, takeLast} from './lastTexts.web';

test('two windows that open at once bring what a page left, each text whole', async () => {
  const listeners: ((event: object) => void)[] = [];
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
  Object.assign(globalThis, {
    localStorage: Object.create(prototype),
    addEventListener: (_: string, listener: () => void) => listeners.push(listener),
  });
  const unwritten = (): [string, string][] => [
    ['one', '一'],
    ['two', '二'],
  ];
  leaveAtEnd(unwritten);
  // a frozen page goes on by itself
  listeners[0]({persisted: true});
  expect(Object.keys(localStorage)).toEqual([]);
  listeners[0]({persisted: false});
  const written: string[][] = [];
  const writer = (turns: number) => async (key: string, text: string) => {
    for (let turn = 0; turn < turns; turn += 1) await undefined;
    written.push([key, text]);
  };
  await Promise.all([takeLast(writer(1)), takeLast(writer(20))]);
  expect(new Map(written as [string, string][])).toEqual(
    new Map([
      ['one', '一'],
      ['two', '二'],
    ]),
  );
  // meanwhile they may have gone on elsewhere
  listeners[0]({persisted: false});
  expect(Object.keys(localStorage)).toEqual([]);

  leaveAtEnd(unwritten);
  listeners[1]({persisted: false});
  await takeLast(async () => {
    throw new Error('full');
  });
  expect(Object.keys(localStorage)).toEqual([]);
});
