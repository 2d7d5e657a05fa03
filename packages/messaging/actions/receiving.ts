import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {activeUserId} from '@/packages/user/selectors/session';
import {parseRemoteConversation, parseRemoteMessage} from '../api/parsers';
import type {RemoteConversation, RemoteMessage} from '../api/realtimeLibrary';
import {conversationTypes, isSessionMessage} from '../MessengerConstants';
import type {Message} from '../records/Message';

const {CONV_STATIC, CONV_GROUP_TO_PEER, CONV_GROUP_TO_SUBSCRIBERS} = conversationTypes;
const NOTICES: unknown[] = [CONV_STATIC, CONV_GROUP_TO_PEER, CONV_GROUP_TO_SUBSCRIBERS];

function sessionActions(message: Message, activeUser: string): PlainAction[] {
  const session = message.attributes.get('session');
  if (!isSessionMessage(message.type) || !session) return [];
  return [
    action('ON_CHANGE_SESSION', {...session, isActivatedByCreate: session.creator === activeUser}),
    action('ON_SESSION_CONTROL_MESSAGE', {message}),
  ];
}

export const receiveMessage =
  (remote: RemoteMessage, from: RemoteConversation): Thunk<void> =>
  (dispatch, getState) => {
    console.debug('收到了消息，msgId = ', remote.id, ' convId = ', from.id);
    const activeUser = activeUserId(getState());
    if (!activeUser) return;
    const conversation = parseRemoteConversation(from);
    const message = parseRemoteMessage(remote);
    if (NOTICES.includes(conversation.convType)) {
      dispatch(action('ADD_NOTIFY_MSG', {conv: conversation, msg: message, activeUser}));
    } else {
      const received = action('ON_MESSAGE_RECEIVED', {message, conversation, activeUser});
      dispatch(batchActions([received, ...sessionActions(message, activeUser)]));
    }
  };
