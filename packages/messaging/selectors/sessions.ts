import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import type {Session, SessionFields} from '../records/Session';
import {conversationById} from './conversations';

/** Undefined in a store without live sessions. */
const sessions = (state: RootState) => (state as {SESSION?: Session}).SESSION;

export const sessionById = (state: RootState, id?: string): SessionFields | undefined =>
  sessions(state)?.sessionById.get(id ?? '');
export const activeSession = (state: RootState) => sessionById(state, sessions(state)?.activeSession);
/** Whether the active user has created the current live session or made its last change. */
export const activatedByCreate = (state: RootState) => sessions(state)?.isActivatedByCreate;

/** The chat of the current live session. */
export const conversationBySession = (state: RootState) =>
  conversationById(state, activeSession(state)?.conversationId, activeUserId(state));
