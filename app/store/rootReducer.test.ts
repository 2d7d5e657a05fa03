import {batchActions} from '@/packages/common/actions';
import {rootReducer} from './rootReducer';

const initial = () => rootReducer(undefined, {type: '@@INIT'});
const appState = (value: string) => ({type: 'UPDATE_APP_STATE', payload: {appState: value}});

test('the state has nineteen slices in a fixed order', () => {
  expect(Object.keys(initial())).toEqual([
    ...['user', 'REALTIME', 'form', 'feed', 'contentList', 'feedList', 'comment', 'corpus', 'timeline', 'requestCache'],
    ...['group', 'sysBroad', 'config', 'LOG', 'guide', 'notification', 'deepLinking', 'daily', 'locationInfo'],
  ]);
});

test('batches are reduced in order, failed actions change nothing, and unchanged slices stay the same object', () => {
  const before = initial();
  expect(rootReducer(before, batchActions([]))).toBe(before);
  expect(rootReducer(before, {type: 'an unknown action'})).toBe(before);

  const nested = batchActions([appState('a'), batchActions([appState('b'), appState('c')])]);
  const after = rootReducer(before, nested);
  expect(after.notification.appState).toBe('c');
  expect({...after, notification: before.notification}).toEqual(before);

  const failed = rootReducer(after, {...appState('d'), error: true});
  expect(failed).not.toBe(after);
  expect(Object.values(failed)).toEqual(Object.values(after));
});

test('an action’s `rootState` is the state before that action', () => {
  const action: any = appState('a');
  const before = initial();
  rootReducer(before, action);
  expect(action.rootState).toBe(before);
});
