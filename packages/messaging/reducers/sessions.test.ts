import {action} from '@/packages/common/actions';
import {sessionMessageStatus} from '../MessengerConstants';
import type {SessionFields} from '../records/Session';
import {sessionReducer} from './sessions';

const {SESSION_CREATED, SESSION_ING, SESSION_ENDED} = sessionMessageStatus;
const news = (objectId: string, status: number, updateAt: number): SessionFields => ({objectId, status, updateAt});

it.each([
  ['begins with its first update', [news('a', SESSION_CREATED, 1)], 'a'],
  ['ends with an update that says so', [news('a', SESSION_ING, 1), news('a', SESSION_ENDED, 2)], undefined],
  ['goes on when another one ends', [news('a', SESSION_ING, 1), news('b', SESSION_ENDED, 2)], 'a'],
  ['stays ended when older updates come late', [news('a', SESSION_ENDED, 3), news('a', SESSION_ING, 2)], undefined],
])('a session %s', (_, all, active) => {
  const state = all.map(each => action('ON_CHANGE_SESSION', each)).reduce(sessionReducer, undefined);
  expect(state?.activeSession).toBe(active);
});
