import {createReducer} from '@/packages/common/actions';
import '../MessengerActionTypes';
import {isSessionEnded} from '../MessengerConstants';
import {Session, type SessionFields} from '../records/Session';

function change(state: Session, news: SessionFields): Session {
  const {objectId, status, updateAt, isActivatedByCreate} = news;
  const known = state.sessionById.get(objectId);
  if (known?.updateAt !== undefined && updateAt !== undefined && known.updateAt > updateAt) return state;
  const hasEnded = isSessionEnded(status);
  const {activeSession} = state;
  const isOver = hasEnded && activeSession === objectId;
  const begins = !hasEnded && !activeSession;
  return state.merge({
    activeSession: isOver ? undefined : begins ? objectId : activeSession,
    sessionById: state.sessionById.set(objectId, news),
    isActivatedByCreate: isActivatedByCreate === true,
  });
}

/** Stores live sessions. No page uses them, so the app's store doesn't have this slice. */
export const sessionReducer = createReducer<Session>(() => new Session(), {
  ON_CREATE_SESSION: (state, {sessionId, session}) =>
    state.merge({activeSession: sessionId, sessionById: state.sessionById.set(sessionId, session)}),
  ON_CHANGE_SESSION: (state, news) => change(state, news),
});
