import type {payOnce as PayOnce} from './payOnce';
import type {RootState} from './state';

const LOST = {code: -1};
const REFUSED = {code: 10011};
const TIMED_OUT = {code: 124};
const BROKE_DOWN = {code: 1};
const PAGE = 3;

let payer: string;
let given: {id: string; by: string}[];
let line: 'works' | 'loses answers' | 'is down' | 'goes down';
let payOnce: typeof PayOnce;

const texts = new Map<string, string>();
const device = {
  get: async (key: string) => texts.get(key),
  set: async (key: string, text: string) => void texts.set(key, text),
  remove: async (keys: string[]) => keys.forEach(key => void texts.delete(key)),
};

const begun = () => {
  const getState = () => ({user: {activeUser: payer}}) as RootState;
  return {state: getState(), getState};
};

/** The application starts; only the device remembers. */
function start() {
  jest.isolateModules(() => {
    const payments = require('./payOnce') as typeof import('./payOnce');
    payments.notePayments(device, 'noted:');
    payOnce = payments.payOnce;
  });
}

const give = (by = payer) => {
  given = [{id: `gift${given.length}`, by}, ...given];
};

/** What the gift that was found had cost. */
let paid: number | undefined;

const press = (key: string, error?: object, amount?: number) =>
  payOnce({
    begun: begun(),
    key,
    amount,
    async fetchGiven(page) {
      if (line === 'is down') throw LOST;
      return given.slice(page * PAGE, (page + 1) * PAGE);
    },
    isSame: ({by}) => by === payer,
    async pay() {
      if (error) throw error;
      give();
      if (line === 'goes down') line = 'is down';
      if (line !== 'works') throw LOST;
      return 'answered';
    },
    answerOf({id}, cost) {
      paid = cost;
      return id;
    },
  });

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  texts.clear();
  payer = 'u1';
  given = [{id: 'before', by: payer}];
  line = 'works';
  start();
});

test('two presses pay once while the first goes on, and twice one after the other', async () => {
  expect(await Promise.all([press('a'), press('a')])).toEqual(['answered', 'answered']);
  expect(given).toHaveLength(2);
  await press('a');
  expect(given).toHaveLength(3);
});

test('whose answer was lost has paid', async () => {
  line = 'loses answers';
  expect(await press('b')).toBe('gift1');
  expect(given).toHaveLength(2);
});

test.each(['the same', 'another'])('in %s run the next press finds out what nobody could tell', async run => {
  line = 'goes down';
  await expect(press('c')).rejects.toBe(LOST);
  await expect(press('c')).rejects.toBe(LOST);
  if (run === 'another') start();
  line = 'works';
  payer = 'u2';
  expect(await press('c')).toBe('answered');
  payer = 'u1';
  given = given.slice(1);
  expect([await press('c'), given.length]).toEqual(['gift1', 2]);
  expect([await press('c'), given.length]).toEqual(['answered', 3]);
  expect(texts.size).toBe(0);
});

test.each([0, 3, 10])(
  'what he gave is found behind what %i others gave since, and no older gift passes for it',
  async count => {
    const others = () => Array.from({length: count}).forEach(() => void give('somebody'));
    line = 'goes down';
    await expect(press('c')).rejects.toBe(LOST);
    line = 'works';
    others();
    expect([await press('c'), given.length]).toEqual(['gift1', count + 2]);

    await expect(press('c', LOST)).rejects.toBe(LOST);
    others();
    expect([await press('c'), given.length]).toEqual(['answered', 2 * count + 3]);
  },
);

test('what the application didn’t live to hear is on the device before the money goes out', async () => {
  payOnce({
    begun: begun(),
    key: 'd',
    fetchGiven: async () => [...given],
    isSame: () => true,
    pay: () => new Promise<string>(() => give()),
    answerOf: ({id}) => id,
  });
  await new Promise(resolve => setTimeout(resolve));
  start();
  expect([await press('d'), given.length]).toEqual(['gift1', 2]);
});

test.each([
  ['a refusal', REFUSED, 'answered'],
  ['a time-out', TIMED_OUT, 'gift1'],
  ['a breakdown of the backend', BROKE_DOWN, 'gift1'],
])('after %s the gift of another device counts for itself, or not', async (_, error, end) => {
  await expect(press('e', error)).rejects.toBe(error);
  start();
  give();
  expect(await press('e')).toBe(end);
});

test('who left for a moment while it was noted has paid nothing', async () => {
  const {set, remove} = device;
  jest.spyOn(device, 'set').mockImplementationOnce(async (...given) => {
    payer = 'u2';
    return set(...given);
  });
  jest.spyOn(device, 'remove').mockImplementationOnce(async keys => {
    payer = 'u1';
    return remove(keys);
  });
  await expect(press('m')).rejects.toThrow();
  expect([payer, given.length, texts.size]).toEqual(['u1', 1, 0]);
});

test('two windows of one browser know the same', async () => {
  const first = payOnce;
  start();
  const second = payOnce;
  await press('h');
  payOnce = first;
  line = 'goes down';
  await expect(press('h')).rejects.toBe(LOST);
  line = 'works';
  payOnce = second;
  expect([await press('h'), given.length]).toEqual(['gift2', 3]);
  expect([await press('h'), given.length]).toEqual(['answered', 4]);
  payOnce = first;
  expect([await press('h'), given.length]).toEqual(['answered', 5]);
});

test('a full device can still pay', async () => {
  jest.spyOn(device, 'set').mockRejectedValueOnce(new Error('full'));
  expect(await press('f')).toBe('answered');
});

test('what a full device still says of an earlier payment is old', async () => {
  line = 'goes down';
  await expect(press('l', LOST, 1)).rejects.toBe(LOST);
  jest.spyOn(device, 'set').mockRejectedValueOnce(new Error('full'));
  await expect(press('l', undefined, 20)).rejects.toBe(LOST);
  line = 'works';
  jest.spyOn(device, 'remove').mockRejectedValueOnce(new Error('full'));
  expect([await press('l', undefined, 20), paid]).toEqual(['gift1', 20]);
  expect([await press('l', undefined, 20), given.length]).toEqual(['answered', 3]);
  expect(texts.size).toBe(0);
});

test('nobody pays while the device can’t say whether he has paid already', async () => {
  jest.spyOn(device, 'get').mockRejectedValueOnce(new Error('locked'));
  await expect(press('h')).rejects.toThrow('locked');
  expect(given).toHaveLength(1);
  expect(await press('h')).toBe('answered');
});

test('who has signed in meanwhile pays nothing, and leaves no doubt', async () => {
  const pressed = press('g');
  payer = 'u2';
  await expect(pressed).rejects.toThrow();
  expect([given.length, texts.size]).toEqual([1, 0]);

  jest.spyOn(device, 'set').mockImplementationOnce(async (key, text) => {
    texts.set(key, text);
    payer = 'u1';
    return undefined;
  });
  await expect(press('g')).rejects.toThrow();
  expect([given.length, texts.size]).toEqual([1, 0]);
});

test('the amount that is in doubt stays so until it is found, in any run', async () => {
  line = 'goes down';
  await expect(press('j', undefined, 1)).rejects.toBe(LOST);
  line = 'works';
  // he wants to pay more, and leaves before that goes out
  given = given.slice(1);
  jest.spyOn(device, 'set').mockImplementationOnce(async (key, text) => {
    texts.set(key, text);
    payer = 'u2';
  });
  await expect(press('j', undefined, 20)).rejects.toThrow();
  payer = 'u1';
  start();
  give();
  expect([await press('j', undefined, 20), paid]).toEqual(['gift1', 1]);

  texts.set('noted:u1 k', '["before"]');
  expect([await press('k', undefined, 20), paid]).toEqual(['gift1', undefined]);
  expect(texts.size).toBe(0);
});

test('who leaves before he hears that he has paid can still find it out', async () => {
  line = 'goes down';
  await expect(press('i')).rejects.toBe(LOST);
  line = 'works';
  const pressed = press('i');
  payer = 'u2';
  await expect(pressed).rejects.toThrow();
  payer = 'u1';
  expect([await press('i'), given.length]).toEqual(['gift1', 2]);
});
