import {useCallback, useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {setBadge} from '@/app/platform/push';
import {outcome} from '@/packages/common/outcome';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {isGroupReviewNotification} from '@/packages/messaging/MessengerConstants';
import type {MessageFields} from '@/packages/messaging/records/Message';
import {useNoticePages} from '../notices/useNoticePages';
import {useMarkAsRead} from '../useMarkAsRead';
import {GroupReminder, getGroupReminders} from './GroupReminder';
import {NoticeRow} from './NoticeRow';
import type {DetailProvidedProps} from './SocialNotifyDetailScene';

type Counts = Pick<GroupProvidedProps, 'joinGroupAPCount' | 'contributeAPCount' | 'fetchGroupProcessCounts'>;
export type DetailProps = DetailProvidedProps & Counts;

/** The notices from one group, newest first. */
export function SocialNotifyDetailView(props: DetailProps) {
  const {title, groupId, SocialType, convIds, msgList, enterConversation, leaveConversation} = props;
  const {joinGroupAPCount, contributeAPCount} = props;
  const {isLoading, isLoaded, hasFailed, isLoadingAll, list, load, loadMore} = useNotices(props);
  // applications are left out, because `getGroupReminders` links to the pages where they are reviewed
  const rows = msgList.filter(({attributes}) => !isGroupReviewNotification(attributes.notificationType));
  const entries = getGroupReminders(props);
  // links to applications appear above the notices, and can load later
  useBlockPressesOnChange(entries.length);
  const isListed = rows.length > 0 || entries.length > 0;

  useMarkAsRead({
    isLoaded,
    conversationCount: convIds.length,
    enter: () => enterConversation({convIds, success: setBadge}),
    leave: () => {
      for (const conversation of convIds) leaveConversation({conversation});
    },
  });

  function content() {
    if (isListed) {
      return (
        <RefreshListView<MessageFields>
          ref={list}
          data={rows}
          keyExtractor={({id}) => id}
          renderHeader={() => (
            <>
              {entries.map(entry => (
                <GroupReminder key={entry.text} {...entry} />
              ))}
            </>
          )}
          renderItem={({item: message, index}) => (
            <NoticeRow
              message={message}
              title={title}
              groupId={groupId}
              SocialType={SocialType}
              isLast={index === rows.length - 1}
            />
          )}
          hideSeperator
          disableRefreshControl
          onEndReachedThreshold={100}
          hasMoreDatas={!isLoadingAll}
          loadMoreDatas={loadMore}
        />
      );
    }
    if (isLoading) return <LoadingView />;
    if (hasFailed) return <LoadFailedView reload={load} containerStyle={styles.rest} />;
    const isAllDecided = msgList.length > 0 && joinGroupAPCount < 1 && contributeAPCount < 1;
    const desc = isAllDecided ? '申请都已处理' : ' 还没收到任何通知信息哦';
    return <EmptyView emptyType={EMPTY_CONTRIBUTE} desc={desc} containerStyle={styles.rest} />;
  }
  return (
    <View style={styles.page}>
      {content()}
      <NavBar showLeftImage title={title} />
    </View>
  );
}

/** Loads notices and the number of pending applications. The page needs both to say that it is empty. */
function useNotices(props: DetailProps) {
  const {groupId, connectionNumber, msgList: msgs, loadMoreDatas, loadMoreMessages, fetchGroupProcessCounts} = props;
  const pages = useNoticePages({
    msgs,
    convs: [],
    hasEnded: () => true,
    connectionNumber,
    loadMoreDatas,
    loadMoreMessages,
  });
  const [counted, setCounted] = useState<boolean>();

  const count = useCallback(async () => {
    setCounted(undefined);
    setCounted((await outcome(fetchGroupProcessCounts, {platform: osName, groupId})).ok);
  }, [groupId, fetchGroupProcessCounts]);
  useEffect(() => {
    count();
  }, [count]);

  return {
    ...pages,
    isLoading: pages.isLoading || counted === undefined,
    hasFailed: pages.hasFailed || counted === false,
    load: () => {
      pages.reload();
      count();
    },
  };
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  rest: {flexGrow: 1},
});
