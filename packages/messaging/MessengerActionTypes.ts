import type {IMClient} from './api/realtimeLibrary';
import type {Conversation} from './records/Conversation';
import type {Message, MsgStatus} from './records/Message';
import type {SectionName} from './records/Messenger';
import type {SessionFields} from './records/Session';

/** The user whose data an action changes. */
interface Of {
  activeUser: string;
}

interface ConversationPayloads {
  INIT_MESSENGER: {client: IMClient};
  CLOSE_MESSENGER_CLIENT: undefined;
  ON_UPDATE_IMCLIENTSTAUS: {status: number};
  ON_UPDATE_DEVICETOKEN: {deviceToken?: string};
  ON_MESSAGE_RECEIVED: Of & {message: Message; conversation: Conversation};
  ON_MESSAGE_CREATED: Of & {message: Message};
  ON_MESSAGE_STATUS_CHANGED: Of & {messageId: string; status: MsgStatus};
  ON_MESSAGE_CHANGED: Of & {createdMsgId: string; message: Message};
  ON_MEDIA_UPLOAD_PROGRESS: Of & {createdMsgId: string; percent: number};
  ON_MEDIA_SAVED: Of & {messageId: string; localUri: string};
  ON_INITIAL_CONVERSATION: Of & {
    conversations: readonly Conversation[];
    convType: number | SectionName;
    pageMode?: 'pageLoad' | 'pullLoad';
    count?: number;
  };
  /** `conversation` is an id. `isNewest` is true for the newest page of messages, and false for an older one. */
  ON_FETCH_CONV_MSGS: Of & {messages: readonly Message[]; conversation: string; limit?: number; isNewest?: boolean};
  ON_UPDATE_LOADMORE_TIME: Of & {convId: string; limit?: number};
  ON_CONVERSATION_CREATED: Of & {conversation: Conversation};
  ON_CONVERSATION_ENTERED: Of & {convIds: readonly string[]};
  ON_CONVERSATION_LEFT: Of & {conversationId?: string; conversation?: string; convId?: string};
  ON_UNDEFINE_ALL_ACTIVE: Of;
  DELETE_LOCAL_CONVERSATION: Of & {convId: string};
  DELETE_LOCAL_MESSAGES: Of & {msgIds: readonly string[]; convId: string};
  UPDATE_ACTIVE_VIDEO_MSG: Of & {videoMsgId?: string};
}

interface NoticePayloads {
  ADD_NOTIFY_CONV: Of & {conversations: readonly Conversation[]};
  ADD_NOTIFY_MSG: Of & {conv: Conversation; msg: Message; limit?: number};
  ON_NOTIFY_CONVERSATION_ENTERED: Of & {notifyTypes: readonly string[]};
  ON_NOTIFY_CONVERSATION_LEFT: Of;
  ON_UPDATE_CONVERSATION_UNREAD: Of & {convs: readonly Conversation[]};
  ON_CLEAR_RED_POINT: Of & {convIds: readonly string[]};
  SET_MUTE_NOTIFYTYPES: {userId: string; notifyTypes: readonly string[]};
  REMOVE_MUTE_NOTIFYTYPES: {userId: string; notifyTypes: readonly string[]};
}

interface SessionPayloads {
  ON_CREATE_SESSION: {sessionId: string; session: SessionFields};
  ON_CHANGE_SESSION: SessionFields;
  ON_SESSION_CONTROL_MESSAGE: {message: Message};
}

declare module '@/packages/common/actions' {
  interface ActionPayloads extends ConversationPayloads, NoticePayloads, SessionPayloads {}
}
