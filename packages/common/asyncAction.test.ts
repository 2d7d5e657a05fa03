/** @jest-environment node */
import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import {BATCH, type Dispatch, type PlainAction} from './actions';
import {asyncAction, type Work} from './asyncAction';
import {bind} from './Container';
import {Cache} from './cache';
import {changed} from './callbacks';
import {outcome} from './outcome';

/** A state that notes who is signed in, and what was stored. */
function reduce(state: any = {user: {}, notes: []}, action: PlainAction): any {
  if (action.type === BATCH) return action.payload.reduce(reduce, state);
  const requestCache = Cache.reducer(state.requestCache, action);
  if (action.type === 'SIGN_IN') return {...state, requestCache, user: {activeUser: action.payload}};
  if (action.type === 'NOTE') return {...state, requestCache, notes: [...state.notes, action.payload]};
  return {...state, requestCache};
}

function setUp(activeUser?: string) {
  const store = createStore(reduce as any, applyMiddleware(thunk)) as {dispatch: Dispatch; getState(): any};
  const signIn = (user?: string) => store.dispatch({type: 'SIGN_IN', payload: user});
  signIn(activeUser);
  return {store, signIn, notes: () => store.getState().notes};
}

const note = (payload: string) => ({type: 'NOTE', payload});
const later = () => new Promise(resolve => setTimeout(resolve, 1));

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const send = asyncAction('send', {tells: 'callbacks'}, async ({dispatch, settle, params}: Work<{text: string}>) => {
  await later();
  dispatch(note(`own ${params.text}`));
  dispatch((inner: Dispatch) => inner(note(`companion of ${params.text}`)));
  settle(note(`draft ${params.text}`));
  return {sent: true};
});

const hearings: [Parameters<typeof asyncAction>[1]['tells'], string[], string[]][] = [
  ['callbacks', ['onSuccess', 'value'], ['onFailed', 'nothing']],
  ['ownCallbacks', ['value'], ['onFailed', 'nothing']],
  ['valueOrOnFailed', ['value'], ['onFailed', 'nothing']],
  ['valueOrRejection', ['value'], ['rejection']],
  ['valueOrNothing', ['value'], ['nothing']],
  ['callbacksAndRejection', ['onSuccess', 'value'], ['onFailed', 'rejection']],
  [{onSuccess: true, rejection: true}, ['onSuccess', 'value'], ['rejection']],
];

test.each(hearings)('%j: what the caller hears, and that `outcome` tells how it ended', async (tells, good, bad) => {
  const {store} = setUp('a');
  const act = asyncAction('act', {tells}, async ({params: {fails}}: Work<{fails: boolean}>) => {
    if (fails) throw {code: 5};
    return 'value';
  });
  const heard = async (fails: boolean) => {
    const calls: string[] = [];
    const [onSuccess, onFailed] = ['onSuccess', 'onFailed'].map(name => () => void calls.push(name));
    const end = await store.dispatch(act({fails, onSuccess, onFailed})).then(
      value => value ?? 'nothing',
      () => 'rejection',
    );
    return [...calls, end];
  };
  expect([await heard(false), await heard(true)]).toEqual([good, bad]);
  const run = (fails: boolean) => outcome(bind(act, store.dispatch), {fails});
  expect([(await run(false)).ok, (await run(true)).ok]).toEqual([true, false]);
});

test.each([
  ['another account signed in', 'a', 'b', ['draft x']],
  ['he signed out', 'a', undefined, ['draft x']],
  ['a visitor signed in', undefined, 'b', ['own x', 'companion of x', 'draft x']],
])('an answer that comes when %s is told, and stored where it belongs', async (_when, before, after, stored) => {
  const {store, signIn, notes} = setUp(before);
  const onSuccess = jest.fn();
  const sending = store.dispatch(send({text: 'x', onSuccess}));
  signIn(after);
  expect(await sending).toEqual({sent: true});
  expect(onSuccess.mock.calls).toEqual([[{sent: true}]]);
  expect(notes()).toEqual(stored);
});

test('what an action begins under the next account counts there; signing in goes on', async () => {
  const {store, signIn, notes} = setUp('a');
  const enter = asyncAction('enter', {tells: 'valueOrRejection'}, async ({dispatch}: Work<{}>) => {
    dispatch({type: 'SIGN_IN', payload: 'c'});
    dispatch(note('welcome'));
  });
  const outer = asyncAction('outer', {tells: 'valueOrRejection'}, async ({dispatch}: Work<{}>) => {
    await later();
    await dispatch(send({text: 'y'}));
  });
  const running = store.dispatch(outer());
  signIn('b');
  await running;
  expect(notes()).toEqual(['own y', 'companion of y', 'draft y']);
  await store.dispatch(enter());
  expect(notes().at(-1)).toBe('welcome');
});

test('an answer that is older than a change is asked for again, unless asking counts', async () => {
  const {store, notes} = setUp('a');
  let state = 'old';
  const ask = jest.fn(async (_params: {}) => {
    const answer = state;
    await later();
    return answer;
  });
  const fetch = asyncAction('fetch', {tells: 'callbacks'}, async ({dispatch, read}: Work<{}>) =>
    dispatch(note(await read(ask, {}))),
  );
  const change = () => {
    state = 'new';
    store.dispatch(changed());
  };
  const reading = store.dispatch(fetch());
  change();
  await reading;
  expect(notes()).toEqual(['new']);

  Object.assign(ask, {isCounted: true});
  ask.mockClear();
  const counted = store.dispatch(fetch());
  change();
  await counted;
  expect(ask).toHaveBeenCalledTimes(1);
});

test('an answer that can not be used is not kept', async () => {
  const {store} = setUp();
  const answers: any[] = [{}, {rows: ['a']}];
  const ask = jest.fn(async (_params: {}) => answers.shift());
  const fetch = asyncAction('fetch', {tells: 'callbacks'}, async ({readCached}: Work<{}>) => {
    const {rows} = await readCached(ask, {});
    return {length: rows.length};
  });
  const run = () => outcome(bind(fetch, store.dispatch));
  expect(await run()).toMatchObject({ok: false});
  expect(await run()).toEqual({ok: true, value: {length: 1}});
  expect(await run()).toEqual({ok: true, value: {length: 1}});
  expect(ask).toHaveBeenCalledTimes(2);
});
