import type {IMClient} from './api/realtimeLibrary';
import type {Conversation} from './records/Conversation';
import type {Message, MsgStatus} from './records/Message';
import type {SectionName} from './records/Messenger';
import type {SessionFields} from './records/Session';

/** The user whose data an action changes. */
interface OfUser {
  activeUser: string;
}

interface ConversationPayloads {
  INIT_MESSENGER: {client: IMClient};
  CLOSE_MESSENGER_CLIENT: undefined;
  ON_UPDATE_IMCLIENTSTAUS: {status: number};
  ON_UPDATE_DEVICETOKEN: {deviceToken?: string};
  ON_MESSAGE_RECEIVED: OfUser & {message: Message; conversation: Conversation};
  ON_MESSAGE_CREATED: OfUser & {message: Message};
  ON_MESSAGE_STATUS_CHANGED: OfUser & {messageId: string; status: MsgStatus};
  ON_MESSAGE_CHANGED: OfUser & {createdMsgId: string; message: Message};
  ON_MEDIA_UPLOAD_PROGRESS: OfUser & {createdMsgId: string; percent: number};
  ON_MEDIA_SAVED: OfUser & {messageId: string; localUri: string};
  ON_INITIAL_CONVERSATION: OfUser & {
    conversations: readonly Conversation[];
    convType: number | SectionName;
    pageMode?: 'pageLoad' | 'pullLoad';
    count?: number;
  };
  /** `conversation` is an id. `isNewest` is true for the newest page of messages, and false for an older one. */
  ON_FETCH_CONV_MSGS: OfUser & {messages: readonly Message[]; conversation: string; limit?: number; isNewest?: boolean};
  ON_UPDATE_LOADMORE_TIME: OfUser & {convId: string; limit?: number};
  ON_CONVERSATION_CREATED: OfUser & {conversation: Conversation};
  ON_CONVERSATION_ENTERED: OfUser & {convIds: readonly string[]};
  ON_CONVERSATION_LEFT: OfUser & {conversationId?: string; conversation?: string; convId?: string};
  ON_UNDEFINE_ALL_ACTIVE: OfUser;
  DELETE_LOCAL_CONVERSATION: OfUser & {convId: string};
  DELETE_LOCAL_MESSAGES: OfUser & {msgIds: readonly string[]; convId: string};
  UPDATE_ACTIVE_VIDEO_MSG: OfUser & {videoMsgId?: string};
}

interface NoticePayloads {
  ADD_NOTIFY_CONV: OfUser & {conversations: readonly Conversation[]};
  ADD_NOTIFY_MSG: OfUser & {conv: Conversation; msg: Message; limit?: number};
  ON_NOTIFY_CONVERSATION_ENTERED: OfUser & {notifyTypes: readonly string[]};
  ON_NOTIFY_CONVERSATION_LEFT: OfUser;
  ON_UPDATE_CONVERSATION_UNREAD: OfUser & {convs: readonly Conversation[]};
  ON_CLEAR_RED_POINT: OfUser & {convIds: readonly string[]};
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
