import {payOnce} from './payOnce';

const LOST = {code: -1};
let payer: string;
let given: {id: string}[];
let line: 'works' | 'loses answers' | 'is down' | 'goes down';

const press = (key: string) =>
  payOnce({
    payer: () => payer,
    key,
    async fetchGiven() {
      if (line === 'is down') throw LOST;
      return [...given];
    },
    async pay() {
      given = [{id: `${key}${given.length}`}, ...given];
      if (line === 'goes down') line = 'is down';
      if (line !== 'works') throw LOST;
      return 'answered';
    },
    answerOf: ({id}) => id,
  });

beforeEach(() => {
  payer = 'u1';
  given = [{id: 'before'}];
  line = 'works';
});

test('two presses pay once while the first goes on, and twice one after the other', async () => {
  expect(await Promise.all([press('a'), press('a')])).toEqual(['answered', 'answered']);
  expect(given).toHaveLength(2);
  await press('a');
  expect(given).toHaveLength(3);
});

test('whose answer was lost has paid', async () => {
  line = 'loses answers';
  expect(await press('b')).toBe('b1');
  expect(given).toHaveLength(2);
});

test('what nobody could tell at once, the next press finds out before it pays', async () => {
  line = 'goes down';
  await expect(press('c')).rejects.toBe(LOST);
  await expect(press('c')).rejects.toBe(LOST);
  line = 'works';
  expect([await press('c'), given.length]).toEqual(['c1', 2]);
  expect([await press('c'), given.length]).toEqual(['answered', 3]);
});

test('who has signed in meanwhile pays nothing', async () => {
  const pressed = press('d');
  payer = 'u2';
  await expect(pressed).rejects.toThrow();
  expect(given).toHaveLength(1);
});
