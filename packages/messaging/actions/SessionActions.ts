import {action, type Thunk} from '@/packages/common/actions';
import {isSameUser} from '@/packages/common/slices';
import {activeUserId} from '@/packages/user/selectors/session';
import {type SessionAnswer, type SessionParams, sessionCalls} from '../api/sessions';
import {msgTypes, sessionOperationCode} from '../MessengerConstants';
import type {SessionFields} from '../records/Session';
import {createChatConversation} from './MessengerActions';
import {sendMessage} from './sendMessage';

interface SessionRequest extends SessionParams {
  onSuccess?: (answer: SessionAnswer) => void;
  onFail?: (answer: SessionAnswer) => void;
}

/** Calls `onSuccess` or `onFail`. Returns false if the backend has refused the request. */
function passed(answer: SessionAnswer, {onSuccess, onFail}: SessionRequest): boolean {
  const isRefused = answer.status === 0;
  (isRefused ? onFail : onSuccess)?.(answer);
  return !isRefused;
}

export const onSessionStatusChanged = (session: SessionFields) => action('ON_CHANGE_SESSION', session);

/** Stores a change of a live session, and whether the active user has created that session. */
const changeSession =
  (session: SessionFields): Thunk<void> =>
  (dispatch, getState) => {
    const isActivatedByCreate = session.creator === activeUserId(getState());
    dispatch(onSessionStatusChanged({...session, isActivatedByCreate}));
  };

interface Control {
  session: SessionFields;
  conversationId?: string;
  oprCode: number;
  attributes?: object;
}

/** Tells the other user about a change of the live session, by a message in their chat. */
export const sendSessionMessage =
  ({session, conversationId = '', oprCode, attributes}: Control): Thunk<Promise<void>> =>
  async dispatch => {
    const type = msgTypes.MSG_LIVE_SESSION;
    const sessionId = session.objectId ?? session.id;
    dispatch(onSessionStatusChanged({...session, isActivatedByCreate: true}));
    const control = {...attributes, session, type, sessionId, oprCode};
    await dispatch(sendMessage({conversationId, type, text: '[会话消息]', attributes: control}, '[sessionMessage]'));
  };

type Name = keyof typeof sessionCalls;

const {SESSION_CREATE_REQUEST, SESSION_CREATE_CANCEL, SESSION_CREATE_REJECT, SESSION_CREATE_ACCEPT} =
  sessionOperationCode;
const {SESSION_END_ACCEPT, SESSION_END_REQUEST, SESSION_END_REJECT, SESSION_NOTICE} = sessionOperationCode;

const announcing =
  (name: Name, oprCode: number, paramsOf: (request: SessionRequest) => SessionParams) =>
  (request: SessionRequest): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const atStart = {state: getState(), getState};
    const answer = await sessionCalls[name](paramsOf(request));
    if (!passed(answer, request) || !answer.session || !isSameUser(atStart)) return;
    await dispatch(sendSessionMessage({session: answer.session, conversationId: request.conversationId, oprCode}));
  };

const bothSides = ({target, activeUser, sessionId}: SessionRequest) => ({target, activeUser, sessionId});
const alone = ({sessionId}: SessionRequest) => ({sessionId});

/** Withdraws the invitation to a live session. */
export const cancelSession = announcing('cancelSession', SESSION_CREATE_CANCEL, bothSides);
export const rejectSession = announcing('rejectSession', SESSION_CREATE_REJECT, bothSides);
export const acceptSession = announcing('acceptSession', SESSION_CREATE_ACCEPT, bothSides);
export const closeSession = announcing('closeSession', SESSION_END_ACCEPT, bothSides);
/** Asks the other user to agree to the end of a live session. */
export const closeSessionRequest = announcing('closeSessionRequest', SESSION_END_REQUEST, alone);
/** Refuses the other user's request to end a live session. */
export const closeSessionReject = announcing('closeSessionReject', SESSION_END_REJECT, alone);
/** Reads a live session from the backend and sends its current state to the other user. */
export const noticeSession = announcing('querySession', SESSION_NOTICE, alone);

/** Invites another user to a live session, in their chat. */
export const createSession =
  ({target = '', activeUser = '', balanceType, ...told}: SessionRequest): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const atStart = {state: getState(), getState};
    try {
      const made = await dispatch(createChatConversation({memberIds: [target, activeUser]}));
      if (!made || !isSameUser(atStart)) return;
      const ask = announcing('createSession', SESSION_CREATE_REQUEST, ({conversationId}) => ({
        target,
        activeUser,
        conversationId,
        balanceType,
      }));
      await dispatch(ask({...told, conversationId: made.convId}));
    } catch (error) {
      console.debug('error is ', (error as Error)?.message);
    }
  };

export const querySession =
  (request: SessionRequest): Thunk<Promise<void>> =>
  async dispatch => {
    const answer = await sessionCalls.querySession(alone(request));
    if (passed(answer, request) && answer.session) dispatch(changeSession(answer.session));
  };

const isSession = (answer: SessionAnswer): answer is SessionFields => Boolean(answer.objectId);

export const queryActiveSession =
  (request: SessionRequest = {}): Thunk<Promise<void>> =>
  async dispatch => {
    const answer = await sessionCalls.queryActiveSession();
    if (passed(answer, request) && isSession(answer)) dispatch(changeSession(answer));
  };

export const isUserInActiveSession =
  ({userId}: {userId: string}): Thunk<Promise<boolean>> =>
  async () =>
    isSession(await sessionCalls.queryActiveSession({userId}));

export const saveWhiteBoardInSession =
  ({sessionId, whiteboardId}: {sessionId: string; whiteboardId: string}): Thunk<Promise<void>> =>
  async dispatch => {
    try {
      const {result} = await sessionCalls.saveWhiteBoardInSession({sessionId, whiteboardId});
      console.debug('saveWhiteBoardInSession is ', Boolean(result));
      if (result) dispatch(changeSession(result));
    } catch (error) {
      console.debug('error is ', (error as Error)?.message);
    }
  };
