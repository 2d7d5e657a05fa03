import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import type {RootState} from '@/packages/common/state';
import {getUserEditorRole} from '@/packages/user/selectors/permissions';
import {activeUserId} from '@/packages/user/selectors/session';
import * as MessagingActions from '../MessengerActionsIndex';
import {NOTIFY_TYPE_ANNOUNCEMENT} from '../MessengerConstants';
import {
  type ConversationRow,
  conversationList,
  getConnectionNumber,
  getDeviceToken,
  getStaticNotifies,
  unreadCount,
} from '../selectors/conversations';
import {
  getAllConv,
  getAllNotifyMsgs,
  getBroadCastMsg,
  getMuteNotifyTypes,
  searchSystemFollowCnt,
} from '../selectors/notices';
import {type LoadMoreOptions, loadMoreNoticesByType} from './loadMore';

/** For each list of groups, the group types that it shows. */
const kinds = {
  interest: ['interest'],
  plate: ['plate'],
  classSite: ['classSite', 'campus'],
  activity: ['activity', 'event'],
};
type Kind = keyof typeof kinds;

const rowsOf = memoized((state, kind: Kind): ConversationRow[] =>
  conversationList(state, 'dynamics', activeUserId(state)).filter(({conv}) =>
    kinds[kind].includes(conv.attributes.attrs?.groupType),
  ),
);

const countOf = (rows: ConversationRow[]) => rows.reduce((sum, {conv}) => sum + conv.unreadCount, 0);

const groupsOf = (state: RootState) => {
  const [interest, plate, classSite, activity] = (['interest', 'plate', 'classSite', 'activity'] as const).map(kind =>
    rowsOf(state, kind),
  );
  return {
    interest,
    plate,
    classSite,
    activity,
    interestCount: countOf(interest),
    plateCount: countOf(plate),
    classSiteCount: countOf(classSite),
    activityCount: countOf(activity),
  };
};

const notification = {
  props: state => {
    const userId = activeUserId(state);
    return {
      staticNotifyData: getStaticNotifies(state, userId),
      ...groupsOf(state),
      totalCnt: unreadCount(state, 'statics', userId) + unreadCount(state, 'dynamics', userId),
      messageCnt: unreadCount(state, 'chat', userId),
      systemFollowCnt: searchSystemFollowCnt(state).length,
      editorRole: getUserEditorRole(state, userId) || 'Level0',
      mutes: getMuteNotifyTypes(state),
      connectionNumber: getConnectionNumber(state),
    };
  },
  actions: MessagingActions,
  injectedProps: 'none',
} satisfies ContainerSpec;
export type NotificationProvidedProps = ProvidedProps<typeof notification>;

/** Provides the conversations with notices: one for each type of notice, and those of groups. */
export const NotificationContainer = <View,>(own: ContainerProps<View, typeof notification>) => (
  <Container spec={notification} {...own} />
);

interface SocialInfoProps {
  SocialType?: string;
  mapStateWrapper?: (props: any) => object;
}

const socialInfo = {
  props: (state, {SocialType = '', mapStateWrapper = props => props}: SocialInfoProps) => {
    const kind = (Object.keys(kinds) as Kind[]).find(each => kinds[each].includes(SocialType));
    const props = {convList: kind && rowsOf(state, kind)};
    return mapStateWrapper(props) as typeof props;
  },
  actions: MessagingActions,
  injectedProps: 'none',
} satisfies ContainerSpec<SocialInfoProps>;
export type SocialInfoProvidedProps = ProvidedProps<typeof socialInfo>;

/** Provides the conversations with notices of one kind of groups, such as columns. */
export const SocialInfoContainer = <View,>(own: ContainerProps<View, typeof socialInfo> & SocialInfoProps) => (
  <Container spec={socialInfo} {...own} />
);

interface NotificationDetailProps {
  notifyTypes?: readonly string[];
  needBroadCastMsg?: boolean;
}

const newestFirst = memoized((state, notifyTypes: readonly string[]) =>
  [...getAllNotifyMsgs(state, notifyTypes, activeUserId(state))].reverse(),
);

const notificationDetail = {
  props: (state, {notifyTypes = [], needBroadCastMsg}: NotificationDetailProps) => {
    const activeUser = activeUserId(state);
    return {
      msgs: newestFirst(state, notifyTypes),
      convs: getAllConv(state, notifyTypes, activeUser),
      mutes: getMuteNotifyTypes(state),
      connectionNumber: getConnectionNumber(state),
      ...(needBroadCastMsg && {
        broadCastMsg: getBroadCastMsg(state, NOTIFY_TYPE_ANNOUNCEMENT, activeUser),
        activeUser,
      }),
    };
  },
  actions: MessagingActions,
  methods: (dispatch, own) => {
    const ended = new Set<string>();
    const load = (asked: LoadMoreOptions = {}) => dispatch(loadMoreNoticesByType(own().notifyTypes, asked, ended));
    /** Whether a conversation has no older notices. */
    const hasEnded = (convId: string) => ended.has(convId);
    return {loadMoreDatas: load, loadMoreMessages: load, hasEnded};
  },
  injectedProps: 'none',
} satisfies ContainerSpec<NotificationDetailProps>;
export type NotificationDetailProvidedProps = ProvidedProps<typeof notificationDetail>;

/** Provides the notices of these types, newest first. */
export const NotificationDetailContainer = <View,>(
  own: ContainerProps<View, typeof notificationDetail> & NotificationDetailProps,
) => <Container spec={notificationDetail} {...own} />;

const notifyBase = {
  props: state => ({
    notifyData: getStaticNotifies(state, activeUserId(state)),
    totalCnt: unreadCount(state, 'statics', activeUserId(state)),
  }),
  actions: MessagingActions,
  injectedProps: 'none',
} satisfies ContainerSpec;

/** Provides the conversation for each type of notice, and the number of unread notices. */
export const NotifyBaseContainer = <View,>(own: ContainerProps<View, typeof notifyBase>) => (
  <Container spec={notifyBase} {...own} />
);

interface NotifyDetailProps {
  notifyType?: readonly string[];
}

const notifyDetail = {
  props: (state, {notifyType = []}: NotifyDetailProps) => ({
    notifyMsgs: getAllNotifyMsgs(state, notifyType, activeUserId(state)),
  }),
  actions: MessagingActions,
  injectedProps: 'none',
} satisfies ContainerSpec<NotifyDetailProps>;

/** Provides the notices of these types, oldest first. */
export const NotifyDetailContainer = <View,>(own: ContainerProps<View, typeof notifyDetail> & NotifyDetailProps) => (
  <Container spec={notifyDetail} {...own} />
);

const push = {
  props: state => ({deviceToken: getDeviceToken(state)}),
  injectedProps: 'none',
} satisfies ContainerSpec;

/** Provides this device's push token. */
export const PushContainer = <View,>(own: ContainerProps<View, typeof push>) => <Container spec={push} {...own} />;
