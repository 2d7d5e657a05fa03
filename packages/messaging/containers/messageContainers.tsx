import type {Dispatch} from '@/packages/common/actions';
import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {loginWithPwd} from '@/packages/user/actions/session';
import {fetchUserBasicInfo, fetchUserInfo} from '@/packages/user/actions/users';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, activeUserInfo, userInfoById} from '@/packages/user/selectors/session';
import * as MessagingActions from '../MessengerActionsIndex';
import {conversationTypes, groupNotificationTypes, isGroupReviewNotification, msgTypes} from '../MessengerConstants';
import type {ConversationFields} from '../records/Conversation';
import type {MessageFields} from '../records/Message';
import {
  conversationById,
  conversationInfoById,
  conversationList,
  getConnectionNumber,
  getIMStatus,
  type MessageWithAuthor,
  messageById,
  shownMessages,
  totalChatConvCount,
  unreadCount,
} from '../selectors/conversations';
import {activeSession} from '../selectors/sessions';
import {type LoadMoreOptions, loadMoreChatMessages, loadMoreGroupNotices} from './loadMore';

const totalMessage = {
  props: state => {
    const activeUser = activeUserId(state);
    return {
      activeUser,
      messageCnt: unreadCount(state, 'chat', activeUser),
      notifyCnt: unreadCount(state, 'statics', activeUser),
      siteNotifyCnt: unreadCount(state, 'dynamics', activeUser),
    };
  },
  actions: MessagingActions,
  injectedProps: 'none',
} satisfies ContainerSpec;
export type TotalMessageProvidedProps = ProvidedProps<typeof totalMessage>;

/** Provides the numbers of unread messages and notices. */
export const TotalMessageContainer = <View,>(own: ContainerProps<View, typeof totalMessage>) => (
  <Container spec={totalMessage} {...own} />
);

/** `loadMoreDatas` and `loadMoreMessages` do the same: they load the messages before the oldest one that is shown. */
function olderOfChat(dispatch: Dispatch, own: () => {conversationId?: string}) {
  const load = (_asked: object = {}) => dispatch(loadMoreChatMessages(own().conversationId));
  return {loadMoreDatas: load, loadMoreMessages: load};
}

interface ConvListProps {
  convType?: number;
  conversationId?: string;
  /** Converts the computed props into those that the view gets. */
  mapStateWrapper?: (props: any) => object;
}

const convList = {
  props: (state, {convType, mapStateWrapper = same}: ConvListProps) => {
    const userId = activeUserId(state);
    const section = convType === conversationTypes.CONV_NORMAL ? 'chat' : 'dynamics';
    const rows = conversationList(state, section, userId);
    const props = {
      convList: rows,
      convCnt: rows.length,
      totalConvCount: totalChatConvCount(state, userId),
      totalCnt: unreadCount(state, section, userId),
      activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
      connectionNumber: getConnectionNumber(state),
    };
    return mapStateWrapper(props) as typeof props;
  },
  actions: {
    ...MessagingActions,
    loadConversationMsgs: MessagingActions.fetchChatConversationMessages,
    fetchUserBasicInfo,
    loginWithPwd,
  },
  methods: olderOfChat,
  injectedProps: 'none',
} satisfies ContainerSpec<ConvListProps>;
export type ConvListProvidedProps = ProvidedProps<typeof convList>;

/** Provides the user's chats or, unless `convType` is `CONV_NORMAL`, the conversations with notices of groups. */
export const ConvListContainer = <View,>(own: ContainerProps<View, typeof convList> & ConvListProps) => (
  <Container spec={convList} {...own} />
);

function same<T extends object>(props: T): object {
  return props;
}

interface ConvDetailProps {
  conversationId?: string;
}

/** The chat without its messages, because converting a long chat again for each new message would be slow. */
const chatOf = memoized((state, conversationId?: string) => {
  const userId = activeUserId(state);
  const conv = conversationInfoById(state, conversationId, userId);
  const other = conv?.members.find(member => member !== userId) ?? userId;
  return {conv, otherUserInfo: plain<UserInfoFields>(userInfoById(state, other))};
});

const messagesOf = (state: RootState, conversationId?: string) => {
  const msgList = shownMessages(state, conversationId, activeUserId(state));
  return {msgList, images: picturesIn(msgList)};
};

const pictures = new WeakMap<MessageWithAuthor[], string[]>();

function picturesIn(msgList: MessageWithAuthor[]): string[] {
  const known = pictures.get(msgList);
  if (known) return known;
  const found = msgList.flatMap(({message}) =>
    message?.type === msgTypes.MSG_IMAGE && message.attributes.uri ? [message.attributes.uri as string] : [],
  );
  pictures.set(msgList, found);
  return found;
}

const convDetail = {
  props: (state, {conversationId}: ConvDetailProps) => ({
    ...chatOf(state, conversationId),
    ...messagesOf(state, conversationId),
    conversationId,
    activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
    activeSession: activeSession(state),
    connectionNumber: getConnectionNumber(state),
  }),
  actions: {
    ...MessagingActions,
    loadConversationMsgs: MessagingActions.loadConversationMsgsFromLocal,
    fetchUserInfo,
  },
  methods: olderOfChat,
  injectedProps: 'none',
} satisfies ContainerSpec<ConvDetailProps>;
export type ConvDetailProvidedProps = ProvidedProps<typeof convDetail>;

/** Provides a chat with its messages. */
export const ConvDetailContainer = <View,>(own: ContainerProps<View, typeof convDetail> & ConvDetailProps) => (
  <Container spec={convDetail} {...own} />
);

interface GroupNotificationDetailsProps {
  convIds?: readonly string[];
}

const {MEMBER_APPLICATION, CONTRIBUTION_APPLICATION, GROUP_BROADCAST} = groupNotificationTypes;

const groupNoticesOf = memoized((state, convIds: readonly string[]) => {
  const userId = activeUserId(state);
  const convList = convIds.flatMap((id): ConversationFields | [] => conversationById(state, id, userId) ?? []);
  const msgList = convList
    .flatMap(({messages}) => [...messages].reverse())
    .sort((one, other) => other.time - one.time)
    .flatMap(({id}): MessageFields | [] => messageById(state, id, userId).message ?? []);
  const latestOf = (type: number) =>
    msgList.find(
      ({attributes: {notificationType}}) => isGroupReviewNotification(notificationType) && notificationType === type,
    )?.timestamp;
  return {
    convList,
    msgList,
    reviewMsgUnreadCount: convList
      .filter(({convType}) => convType === conversationTypes.CONV_GROUP_TO_SUBSCRIBERS)
      .reduce((sum, conversation) => sum + conversation.unreadCount, 0),
    hasBroadcast: msgList.some(({attributes}) => attributes.notificationType === GROUP_BROADCAST),
    memberLastApplicationTime: latestOf(MEMBER_APPLICATION),
    contributionLastApplicationTime: latestOf(CONTRIBUTION_APPLICATION),
    broadcastLastApplicationTime: latestOf(GROUP_BROADCAST),
  };
});

const groupNotificationDetails = {
  props: (state, {convIds = []}: GroupNotificationDetailsProps, _ended: Set<string>) => ({
    ...groupNoticesOf(state, convIds),
    imStatus: getIMStatus(state),
    connectionNumber: getConnectionNumber(state),
  }),
  actions: MessagingActions,
  methods: (dispatch, own) => {
    const ended = new Set<string>();
    const load = (asked: LoadMoreOptions = {}) => dispatch(loadMoreGroupNotices(own().convIds, asked, ended));
    return {loadMoreDatas: load, loadMoreMessages: load};
  },
  injectedProps: 'none',
} satisfies ContainerSpec<GroupNotificationDetailsProps>;
export type GroupNotificationDetailsProvidedProps = ProvidedProps<typeof groupNotificationDetails>;

/** Provides the notices of groups in these conversations. */
export const GroupNotificationDetailsContainer = <View,>(
  own: ContainerProps<View, typeof groupNotificationDetails> & GroupNotificationDetailsProps,
) => <Container spec={groupNotificationDetails} {...own} />;
