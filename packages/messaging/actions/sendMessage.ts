import {Map} from 'immutable';
import {action, type Thunk} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import {activeUserId} from '@/packages/user/selectors/session';
import {type ChatPayload, SendFailure, sendLcTypeMessage} from '../api/sending';
import {msgStatus} from '../MessengerConstants';
import {Message, type MsgStatus} from '../records/Message';
import {gmtText} from '../records/times';
import {conversationById, userMessagesOf} from '../selectors/conversations';
import {getConnectedClient} from './connection';

const STEP = 2;
const NEARLY_DONE = 98;

/** Reports the progress of an upload only if it has grown by more than `STEP` percent or is nearly complete. */
function thinned(report: (percent: number) => void) {
  let last = 0;
  return ({percent}: {percent?: number}) => {
    if (percent === undefined || (percent <= last + STEP && percent < NEARLY_DONE)) return;
    last = percent;
    report(percent);
  };
}

/**
 * Sends a chat message. It is stored first and stays in the chat if sending fails; sending it again uses the same id.
 * The chat shows `shownText` until the message has been sent.
 */
export const sendMessage =
  (payload: ChatPayload, shownText = payload.text): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const activeUser = activeUserId(getState());
    if (!activeUser) return;
    const {conversationId, type, msgId = generateUUID()} = payload;
    // if the device's clock is slow, the message would be sorted far above the others, and the user wouldn't see a
    // failure
    const last = userMessagesOf(getState(), activeUser).convById.get(conversationId)?.messages.last()?.time ?? 0;
    const now = Math.max(Date.now(), last + 1);
    const message = new Message({
      id: msgId,
      status: msgStatus.MSG_CREATED,
      from: activeUser,
      type,
      text: shownText,
      timestamp: gmtText(now),
      time: now,
      conversation: conversationId,
      attributes: Map<string, any>(payload.attributes ?? {}).set('uploadProgress', 0),
    });
    const change = (changed: Message) =>
      dispatch(action('ON_MESSAGE_CHANGED', {createdMsgId: msgId, message: changed, activeUser}));
    const setStatus = (status: MsgStatus) =>
      dispatch(action('ON_MESSAGE_STATUS_CHANGED', {messageId: msgId, status, activeUser}));

    dispatch(action('ON_MESSAGE_CREATED', {message, activeUser}));
    let uploaded = message;
    try {
      const client = await dispatch(getConnectedClient());
      if (!client || client.id !== activeUser) throw new SendFailure(msgStatus.MSG_SEND_FAILED);
      const sent = await sendLcTypeMessage({
        ...payload,
        msgId,
        client,
        onprogress: thinned(percent =>
          dispatch(action('ON_MEDIA_UPLOAD_PROGRESS', {percent, createdMsgId: msgId, activeUser})),
        ),
        uploading: () => setStatus(msgStatus.MSG_UPLOADING),
        uploadSuccess: addresses => {
          uploaded = message.merge({
            status: msgStatus.MSG_UPLOAD_SUCCESSED,
            attributes: message.attributes.merge(addresses),
          });
          change(uploaded);
        },
        sending: () => setStatus(msgStatus.MSG_SENDING),
      });
      if (activeUserId(getState()) === activeUser) change(sent);
      else dispatch(removeSentMessage(conversationId, msgId, activeUser));
    } catch (error) {
      const status = error instanceof SendFailure ? error.code : msgStatus.MSG_SEND_FAILED;
      change(uploaded.set('status', status));
    }
  };

/** Removes a message that was sent after its author had signed out: the store keeps only his unsent messages. */
const removeSentMessage =
  (convId: string, msgId: string, activeUser: string): Thunk<void> =>
  (dispatch, getState) => {
    dispatch(action('DELETE_LOCAL_MESSAGES', {msgIds: [msgId], convId, activeUser}));
    const isEmpty = !conversationById(getState(), convId, activeUser)?.messages.length;
    if (isEmpty) dispatch(action('DELETE_LOCAL_CONVERSATION', {convId, activeUser}));
  };
