import {type ComponentType, useEffect, useRef, useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultComment, DefaultOlderEmpty} from '@/app/img';
import {picture} from '@/app/img/picture';
import {setBadge} from '@/app/platform/push';
import type {SceneProps} from '@/app/router';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {NotifyType} from '@/packages/common/contract/messaging';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {outcome} from '@/packages/common/outcome';
import type {NotificationDetailProvidedProps} from '@/packages/messaging/containers/notificationContainers';
import {
  NOTIFY_TYPE_ANNOUNCEMENT,
  NOTIFY_TYPE_COMMENT,
  NOTIFY_TYPE_FAV,
  NOTIFY_TYPE_FOLLOW,
  NOTIFY_TYPE_HEARSAY,
  NOTIFY_TYPE_LIKE,
  NOTIFY_TYPE_RATOUT,
  NOTIFY_TYPE_REVIEW,
  NOTIFY_TYPE_SITE,
  NOTIFY_TYPE_STATUS,
  NOTIFY_TYPE_SYSTEM,
} from '@/packages/messaging/MessengerConstants';
import type {MessageFields} from '@/packages/messaging/records/Message';
import {useMarkAsRead} from '../useMarkAsRead';
import {MuteNotifyGuide} from './MuteNotifyGuide';
import type {NotifyDetailActions} from './NotifyDetailScene';
import {
  BroadcastNotifyCell,
  CommentNotifyCell,
  FavNotifyCell,
  FollowNotifyCell,
  LikeNotifyCell,
  type NotifyCellProps,
  RatoutNotifyCell,
  ReviewNotifyCell,
  StatusNotifyCell,
} from './notifyCells';
import {useMarkAnnouncementsRead} from './useMarkAnnouncementsRead';
import {useNoticePages} from './useNoticePages';

const cells: Record<NotifyType, ComponentType<NotifyCellProps>> = {
  [NOTIFY_TYPE_SYSTEM]: BroadcastNotifyCell,
  [NOTIFY_TYPE_ANNOUNCEMENT]: BroadcastNotifyCell,
  [NOTIFY_TYPE_FAV]: FavNotifyCell,
  [NOTIFY_TYPE_FOLLOW]: FollowNotifyCell,
  [NOTIFY_TYPE_RATOUT]: RatoutNotifyCell,
  [NOTIFY_TYPE_LIKE]: LikeNotifyCell,
  [NOTIFY_TYPE_COMMENT]: CommentNotifyCell,
  [NOTIFY_TYPE_REVIEW]: ReviewNotifyCell,
  [NOTIFY_TYPE_STATUS]: StatusNotifyCell,
  [NOTIFY_TYPE_HEARSAY]: BroadcastNotifyCell,
  [NOTIFY_TYPE_SITE]: BroadcastNotifyCell,
};

type NotifyDetailProps = SceneProps['NOTIFY_DETAIL'] &
  NotificationDetailProvidedProps &
  InjectedViewProps<{}, NotifyDetailActions>;

/** The notices of some types, the newest first. */
export function NotifyDetailView(props: NotifyDetailProps) {
  const {notifyTypes, title, unread, convs, localAddUserList, enterNotifyConversation} = props;
  const {msgs, ...pages} = useNoticePages(props);
  const newCount = useNewCount(msgs, unread, pages.isLoading);
  const hasMuteSwitch = notifyTypes.includes(NOTIFY_TYPE_STATUS);
  useMarkAnnouncementsRead(props);
  useMarkAsRead({
    isLoaded: pages.isLoaded,
    conversationCount: convs.filter(Boolean).length,
    enter: () => enterNotifyConversation({notifyTypes, success: setBadge}),
    leave: props.leaveNotifyConversation,
  });
  useGuideSeen(props);

  return (
    <View style={styles.page}>
      <View style={styles.content}>
        {msgs.length ? (
          <RefreshListView<MessageFields>
            ref={pages.list}
            data={msgs}
            keyExtractor={({id}) => id}
            renderItem={({item: {timestamp, text, attributes}, index}) => {
              const Cell = getOwnValue(cells, attributes.type) ?? BroadcastNotifyCell;
              const isShowBlue = index < newCount;
              return (
                <Cell
                  timestamp={timestamp}
                  text={text}
                  attributes={attributes}
                  isShowBlue={isShowBlue}
                  localAddUserList={localAddUserList}
                  isLastLine={index === msgs.length - 1}
                  backgroundColor={isShowBlue ? NEW : SEEN}
                  isBroadcast={!attributes.type}
                  likeType={attributes.attrs?.likeType}
                />
              );
            }}
            hideSeperator
            disableRefreshControl
            hasMoreDatas={!pages.isLoadingAll}
            loadMoreDatas={pages.loadMore}
          />
        ) : pages.isLoading ? (
          <LoadingView />
        ) : pages.hasFailed ? (
          <LoadFailedView reload={pages.reload} containerStyle={styles.failed} />
        ) : (
          <NothingYet type={notifyTypes[0]} />
        )}
      </View>
      {hasMuteSwitch && <MuteNotifyGuide />}
      {hasMuteSwitch ? <MuteBar {...props} /> : <NavBar showLeftImage title={title} />}
    </View>
  );
}

/**
 * The number of rows at the top that are marked as new. It grows when more notices arrive, so that the unread ones
 * below them stay marked.
 */
function useNewCount(msgs: MessageFields[], unread: number, isLoading: boolean): number {
  const [newest, setNewest] = useState<string>();
  const first = msgs[0]?.id;
  useEffect(() => {
    if (!isLoading) setNewest(before => before ?? first);
  }, [isLoading, first]);
  const later = newest === undefined ? 0 : msgs.findIndex(({id}) => id === newest);
  return unread && unread + Math.max(0, later);
}

/** Closing any page of notices marks the guide to the mute button as seen, even if that page has no such button. */
function useGuideSeen({hideDynamicMessageGuideGuide}: NotifyDetailProps) {
  const seen = useRef(hideDynamicMessageGuideGuide);
  useEffect(() => {
    const markAsSeen = seen.current;
    return () => void markAsSeen();
  }, []);
}

const OPEN = picture(require('../img/notify_open.png'));
const MUTED = picture(require('../img/notify_muted.png'));

/** The navigation bar with a switch to mute notices from users whom the user doesn't follow. */
function MuteBar(props: NotifyDetailProps) {
  const {title, mutes, fetchMuteNotifyTypes, hideDynamicMessageGuideGuide} = props;
  // true while the notices are muted
  const isOpenedAtNotify = mutes.includes(NOTIFY_TYPE_STATUS);
  useEffect(() => {
    fetchMuteNotifyTypes();
  }, [fetchMuteNotifyTypes]);

  async function change() {
    const switching = isOpenedAtNotify ? props.removeNotifyTypes : props.setMuteNotifyType;
    const {ok} = await outcome(switching, {notifyTypes: [NOTIFY_TYPE_STATUS]});
    if (!ok) showToast({text: '网络错误'});
  }

  function ask() {
    hideDynamicMessageGuideGuide();
    showDialog({
      headerText: '勿扰模式',
      bodyText: isOpenedAtNotify ? '关闭勿扰模式\n 接收全平台用户的提醒' : '开启勿扰模式\n屏蔽未关注用户的提醒 ',
      backdropPressToClose: false,
      onConfirm: change,
    });
  }

  return (
    <NavBar
      showLeftImage
      title={title}
      showRightImage
      rightImage={isOpenedAtNotify ? MUTED : OPEN}
      rightLabel={isOpenedAtNotify ? '关闭勿扰模式' : '开启勿扰模式'}
      rightClickEvent={ask}
    />
  );
}

const nothing: {[type: string]: [image: ImageSourcePropType, text: string]} = {
  [NOTIFY_TYPE_SYSTEM]: [DefaultOlderEmpty, '暂时还没有任何广播通知'],
  [NOTIFY_TYPE_RATOUT]: [DefaultOlderEmpty, '共同维护平台秩序'],
  [NOTIFY_TYPE_REVIEW]: [DefaultComment, '还没有收到任何点评哦'],
  [NOTIFY_TYPE_COMMENT]: [DefaultComment, '一大波评论正在赶来'],
  [NOTIFY_TYPE_LIKE]: [DefaultOlderEmpty, '不是没有人喜欢你，只是你来的比较晚'],
  [NOTIFY_TYPE_FOLLOW]: [DefaultOlderEmpty, '参与互动认识更多朋友'],
};

function NothingYet({type}: {type: string}) {
  const [image, text] = nothing[type] ?? [DefaultComment, '暂时还没有任何消息'];
  return (
    <View style={styles.empty}>
      <Image source={image} />
      <Text style={styles.text}> {text}</Text>
    </View>
  );
}

const NEW = '#F2FCFF';
const SEEN = '#FFFFFF';

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {flex: 1, marginTop: NAV_BAR_HEIGHT},
  failed: {flexGrow: 1},
  empty: {flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 80, backgroundColor: Colors.white},
  text: {marginTop: 14, marginHorizontal: 30, textAlign: 'center', fontSize: Sizes.font14, color: Colors.text75},
});
