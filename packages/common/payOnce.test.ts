import type {payOnce as PayOnce} from './payOnce';
import type {RootState} from './state';

const LOST = {code: -1};
const REFUSED = {code: 10011};
const TIMED_OUT = {code: 124};
const BROKE_DOWN = {code: 1};
const PAGE = 3;

let payer: string;
let given: {id: string; by: string}[];
let connection: 'works' | 'loses responses' | 'is down' | 'goes down';
let payOnce: typeof PayOnce;

const texts = new Map<string, string>();
const device = {
  get: async (key: string) => texts.get(key),
  set: async (key: string, text: string) => void texts.set(key, text),
  remove: async (keys: string[]) => keys.forEach(key => void texts.delete(key)),
};

const atStart = () => {
  const getState = () => ({user: {activeUser: payer}}) as RootState;
  return {state: getState(), getState};
};

/** Restarts the application: only `texts`, the device's storage, remains. */
function restart() {
  jest.isolateModules(() => {
    const payments = require('./payOnce') as typeof import('./payOnce');
    payments.configurePayments(device, 'noted:');
    payOnce = payments.payOnce;
  });
}

const give = (by = payer) => {
  given = [{id: `gift${given.length}`, by}, ...given];
};

/** The amount that `answerOf` received for the gift that was found. */
let foundAmount: number | undefined;

const press = (key: string, error?: object, amount?: number) =>
  payOnce({
    atStart: atStart(),
    key,
    amount,
    async fetchGiven(page) {
      if (connection === 'is down') throw LOST;
      return given.slice(page * PAGE, (page + 1) * PAGE);
    },
    isSame: ({by}) => by === payer,
    async pay() {
      if (error) throw error;
      give();
      if (connection === 'goes down') connection = 'is down';
      if (connection !== 'works') throw LOST;
      return 'answered';
    },
    answerOf({id}, cost) {
      foundAmount = cost;
      return id;
    },
  });

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  texts.clear();
  payer = 'u1';
  given = [{id: 'before', by: payer}];
  connection = 'works';
  restart();
});

test('two presses at the same time pay once, two after each other pay twice', async () => {
  expect(await Promise.all([press('a'), press('a')])).toEqual(['answered', 'answered']);
  expect(given).toHaveLength(2);
  await press('a');
  expect(given).toHaveLength(3);
});

test('a payment whose response is lost is found among the gifts', async () => {
  connection = 'loses responses';
  expect(await press('b')).toBe('gift1');
  expect(given).toHaveLength(2);
});

test.each(['the same', 'another'])('after an unknown result, a press in %s process finds the payment', async run => {
  connection = 'goes down';
  await expect(press('c')).rejects.toBe(LOST);
  await expect(press('c')).rejects.toBe(LOST);
  if (run === 'another') restart();
  connection = 'works';
  payer = 'u2';
  expect(await press('c')).toBe('answered');
  payer = 'u1';
  given = given.slice(1);
  expect([await press('c'), given.length]).toEqual(['gift1', 2]);
  expect([await press('c'), given.length]).toEqual(['answered', 3]);
  expect(texts.size).toBe(0);
});

test.each([0, 3, 10])(
  'a payment is found behind %i newer gifts of other users, and an older gift isn’t taken for it',
  async count => {
    const others = () => Array.from({length: count}).forEach(() => void give('somebody'));
    connection = 'goes down';
    await expect(press('c')).rejects.toBe(LOST);
    connection = 'works';
    others();
    expect([await press('c'), given.length]).toEqual(['gift1', count + 2]);

    await expect(press('c', LOST)).rejects.toBe(LOST);
    others();
    expect([await press('c'), given.length]).toEqual(['answered', 2 * count + 3]);
  },
);

test('a payment is saved on the device before it is sent, so it is found after a crash', async () => {
  payOnce({
    atStart: atStart(),
    key: 'd',
    fetchGiven: async () => [...given],
    isSame: () => true,
    pay: () => new Promise<string>(() => give()),
    answerOf: ({id}) => id,
  });
  await new Promise(resolve => setTimeout(resolve));
  restart();
  expect([await press('d'), given.length]).toEqual(['gift1', 2]);
});

test.each([
  ['a refusal', REFUSED, 'answered'],
  ['a timeout', TIMED_OUT, 'gift1'],
  ['an internal error of the backend', BROKE_DOWN, 'gift1'],
])('after %s, another device’s gift counts as the payment unless the payment was refused', async (_, error, end) => {
  await expect(press('e', error)).rejects.toBe(error);
  restart();
  give();
  expect(await press('e')).toBe(end);
});

test('a user who signs out and in again before the payment is sent pays nothing', async () => {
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

test('two windows of one browser share their pending payments', async () => {
  const first = payOnce;
  restart();
  const second = payOnce;
  await press('h');
  payOnce = first;
  connection = 'goes down';
  await expect(press('h')).rejects.toBe(LOST);
  connection = 'works';
  payOnce = second;
  expect([await press('h'), given.length]).toEqual(['gift2', 3]);
  expect([await press('h'), given.length]).toEqual(['answered', 4]);
  payOnce = first;
  expect([await press('h'), given.length]).toEqual(['answered', 5]);
});

test('a payment works while the storage is full', async () => {
  jest.spyOn(device, 'set').mockRejectedValueOnce(new Error('full'));
  expect(await press('f')).toBe('answered');
});

test('an old pending payment is ignored if a newer one couldn’t be stored', async () => {
  connection = 'goes down';
  await expect(press('l', LOST, 1)).rejects.toBe(LOST);
  jest.spyOn(device, 'set').mockRejectedValueOnce(new Error('full'));
  await expect(press('l', undefined, 20)).rejects.toBe(LOST);
  connection = 'works';
  jest.spyOn(device, 'remove').mockRejectedValueOnce(new Error('full'));
  expect([await press('l', undefined, 20), foundAmount]).toEqual(['gift1', 20]);
  expect([await press('l', undefined, 20), given.length]).toEqual(['answered', 3]);
  expect(texts.size).toBe(0);
});

test('nothing is paid while the pending payments can’t be read', async () => {
  jest.spyOn(device, 'get').mockRejectedValueOnce(new Error('locked'));
  await expect(press('h')).rejects.toThrow('locked');
  expect(given).toHaveLength(1);
  expect(await press('h')).toBe('answered');
});

test('if another user signs in before a payment is sent, nobody pays, and no payment stays pending', async () => {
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

test('the amount of a payment is kept while its result is unknown, even after a restart', async () => {
  connection = 'goes down';
  await expect(press('j', undefined, 1)).rejects.toBe(LOST);
  connection = 'works';
  // the backend doesn't list the first gift yet, so the next press would pay 20; but the payer signs out before the
  // request is sent, and the first payment with its amount of 1 stays pending
  given = given.slice(1);
  jest.spyOn(device, 'set').mockImplementationOnce(async (key, text) => {
    texts.set(key, text);
    payer = 'u2';
  });
  await expect(press('j', undefined, 20)).rejects.toThrow();
  payer = 'u1';
  restart();
  give();
  expect([await press('j', undefined, 20), foundAmount]).toEqual(['gift1', 1]);

  texts.set('noted:u1 k', '["before"]');
  expect([await press('k', undefined, 20), foundAmount]).toEqual(['gift1', undefined]);
  expect(texts.size).toBe(0);
});

test('a user who signs out before the payment is found still finds it later', async () => {
  connection = 'goes down';
  await expect(press('i')).rejects.toBe(LOST);
  connection = 'works';
  const pressed = press('i');
  payer = 'u2';
  await expect(pressed).rejects.toThrow();
  payer = 'u1';
  expect([await press('i'), given.length]).toEqual(['gift1', 2]);
});
