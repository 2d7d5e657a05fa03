/** @jest-environment node */
import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import {BATCH, type Dispatch, type PlainAction} from './actions';
import {type ActionContext, asyncAction} from './asyncAction';
import {bindActionCreator} from './Container';
import {Cache} from './cache';
import {withCacheClear} from './callbacks';
import {outcome} from './outcome';

/** A small root reducer: the signed-in user, the request cache and the stored notes. */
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

const send = asyncAction(
  'send',
  {reportsBy: 'callbacks'},
  async ({dispatch, dispatchAlways, params}: ActionContext<{text: string}>) => {
    await later();
    dispatch(note(`own ${params.text}`));
    dispatch((inner: Dispatch) => inner(note(`companion of ${params.text}`)));
    dispatchAlways(note(`draft ${params.text}`));
    return {sent: true};
  },
);

const hearings: [Parameters<typeof asyncAction>[1]['reportsBy'], string[], string[]][] = [
  ['callbacks', ['onSuccess', 'value'], ['onFailed', 'nothing']],
  ['ownCallbacks', ['value'], ['onFailed', 'nothing']],
  ['valueOrOnFailed', ['value'], ['onFailed', 'nothing']],
  ['valueOrRejection', ['value'], ['rejection']],
  ['valueOrNothing', ['value'], ['nothing']],
  ['callbacksAndRejection', ['onSuccess', 'value'], ['onFailed', 'rejection']],
  [{onSuccess: true, rejection: true}, ['onSuccess', 'value'], ['rejection']],
];

test.each(hearings)(
  'with `reportsBy: %j`, callbacks, promise and `outcome` tell success from failure',
  async (tells, good, bad) => {
    const {store} = setUp('a');
    const act = asyncAction('act', {reportsBy: tells}, async ({params: {fails}}: ActionContext<{fails: boolean}>) => {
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
    const run = (fails: boolean) => outcome(bindActionCreator(act, store.dispatch), {fails});
    expect([(await run(false)).ok, (await run(true)).ok]).toEqual([true, false]);
  },
);

test.each([
  ['another user signs in', 'a', 'b', ['draft x']],
  ['the user signs out', 'a', undefined, ['draft x']],
  ['a visitor signs in', undefined, 'b', ['own x', 'companion of x', 'draft x']],
])('if %s during a request, the response leaks nothing to the new user', async (_when, before, after, stored) => {
  const {store, signIn, notes} = setUp(before);
  const onSuccess = jest.fn();
  const sending = store.dispatch(send({text: 'x', onSuccess}));
  signIn(after);
  expect(await sending).toEqual({sent: true});
  expect(onSuccess.mock.calls).toEqual([[{sent: true}]]);
  expect(notes()).toEqual(stored);
});

test('a response is stored if its request began after a change of users or signed the user in', async () => {
  const {store, signIn, notes} = setUp('a');
  const enter = asyncAction('enter', {reportsBy: 'valueOrRejection'}, async ({dispatch}: ActionContext<{}>) => {
    dispatch({type: 'SIGN_IN', payload: 'c'});
    dispatch(note('welcome'));
  });
  const outer = asyncAction('outer', {reportsBy: 'valueOrRejection'}, async ({dispatch}: ActionContext<{}>) => {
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

test('a response from before a change is requested again, unless the backend counts the requests', async () => {
  const {store, notes} = setUp('a');
  let state = 'old';
  const ask = jest.fn(async (_params: {}) => {
    const answer = state;
    await later();
    return answer;
  });
  const fetch = asyncAction('fetch', {reportsBy: 'callbacks'}, async ({dispatch, read}: ActionContext<{}>) =>
    dispatch(note(await read(ask, {}))),
  );
  const change = () => {
    state = 'new';
    store.dispatch(withCacheClear());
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

test('an unusable response is not cached', async () => {
  const {store} = setUp();
  const answers: any[] = [{}, {rows: ['a']}];
  const ask = jest.fn(async (_params: {}) => answers.shift());
  const fetch = asyncAction('fetch', {reportsBy: 'callbacks'}, async ({readCached}: ActionContext<{}>) => {
    const {rows} = await readCached(ask, {});
    return {length: rows.length};
  });
  const run = () => outcome(bindActionCreator(fetch, store.dispatch));
  expect(await run()).toMatchObject({ok: false});
  expect(await run()).toEqual({ok: true, value: {length: 1}});
  expect(await run()).toEqual({ok: true, value: {length: 1}});
  expect(ask).toHaveBeenCalledTimes(2);
});
