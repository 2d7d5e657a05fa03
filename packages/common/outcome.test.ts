import {outcome} from './outcome';

const cases: [string, (params: any) => unknown, object][] = [
  ['a value', async () => 7, {ok: true, value: 7}],
  ['a promise without a value', async () => undefined, {ok: true, value: undefined}],
  ['`onSuccess` with a value', async ({onSuccess}) => onSuccess({id: 'f'}), {ok: true, value: {id: 'f'}}],
  ['`onSuccess` without a promise', ({onSuccess}) => void setTimeout(() => onSuccess(1), 1), {ok: true, value: 1}],
  ['`onFailed` and a resolved promise', async ({onFailed}) => onFailed({code: 5}), {ok: false, error: {code: 5}}],
  ['`onFailed` without a promise', ({onFailed}) => void onFailed('no'), {ok: false, error: 'no'}],
  ['a rejection', () => Promise.reject({code: -1}), {ok: false, error: {code: -1}}],
  ['an exception', () => { throw 'oh'; }, {ok: false, error: 'oh'}], // biome-ignore format: a table
  ['a refusal in the response', async () => ({code: 3, msg: 'taken'}), {ok: false, error: {code: 3, msg: 'taken'}}],
  ['a response with code 0', async () => ({code: 0}), {ok: true, value: {code: 0}}],
];

test.each(cases)('an operation that ends with %s has the right outcome', async (_name, operation, expected) => {
  expect(await outcome(operation)).toEqual(expected);
});

test('the caller’s own callbacks still run, once', async () => {
  const onSuccess = jest.fn();
  await outcome(async (params: any) => params.onSuccess(1), {onSuccess});
  expect(onSuccess.mock.calls).toEqual([[1]]);
});
