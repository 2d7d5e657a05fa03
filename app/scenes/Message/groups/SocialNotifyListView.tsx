import {useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {setBadge} from '@/app/platform/push';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {GroupBaseInfoProvidedProps} from '@/packages/content/containers/GroupBaseInfoContainer';
import {GroupRow} from './GroupRow';
import type {ListProvidedProps} from './SocialNotifyListScene';

type ListProps = ListProvidedProps & GroupBaseInfoProvidedProps;

const emptyTexts: Record<ListProps['SocialType'], string> = {
  plate: '发布优质作品 会被版主推荐的哦',
  interest: '你还未创建或成为专栏编辑',
  classSite: '你可能还没找到你的组织',
  activity: '暂时还没有任何消息',
};

/** The groups of one kind that have sent notices to the user. */
export function SocialNotifyListView(props: ListProps) {
  const {groupIds, itemByGroupId, groupsById, SocialType, title, fetchGroupsByIdList} = props;
  const {isLoading, hasFailed, load} = useGroups(props);
  const rows = groupIds.filter(groupId => groupsById[groupId].id);

  function press(groupId: string) {
    const {name, subType = ''} = groupsById[groupId];
    if (!name) {
      fetchGroupsByIdList({platform: osName, groupIds: [groupId]});
      return;
    }
    const {convs: convIds} = itemByGroupId[groupId];
    open('SOCIAL_NOTIFY_DETAIL', {title: name, groupId, convIds, SocialType: subType});
  }

  function content() {
    if (rows.length) {
      return (
        <RefreshListView<string>
          data={rows}
          keyExtractor={groupId => groupId}
          renderItem={({item: groupId, index}) => (
            <GroupRow
              groupId={groupId}
              {...groupsById[groupId]}
              unreadCount={itemByGroupId[groupId].totalUnreadCount}
              isLast={index === rows.length - 1}
              onPress={() => press(groupId)}
            />
          )}
          hideSeperator
          hideFooter
          disableRefreshControl
        />
      );
    }
    if (isLoading) return null;
    if (hasFailed) return <LoadFailedView reload={load} containerStyle={styles.rest} />;
    return <EmptyView emptyType={EMPTY_CONTRIBUTE} desc={emptyTexts[SocialType]} containerStyle={styles.rest} />;
  }
  return (
    <View style={styles.page}>
      {content()}
      {isLoading && <LoadingView style={styles.loading} />}
      <NavBar showLeftImage title={title} />
    </View>
  );
}

/** Loads names and covers, also of groups that appear later. Without any group, it reloads the conversations first. */
function useGroups(props: ListProps) {
  const {groupIds, fetchGroupsByIdList, fetchNoticeConversations} = props;
  const [status, setStatus] = useState({isLoading: true, hasFailed: false});
  const requestedIds = useRef(new Set<string>());
  const latestRequest = useRef(0);

  async function load(ids = groupIds) {
    latestRequest.current += 1;
    const thisRequest = latestRequest.current;
    for (const id of ids) requestedIds.current.add(id);
    setStatus({isLoading: true, hasFailed: false});
    const ok = ids.length ? await loadGroups(ids) : (await outcome(fetchNoticeConversations)).ok;
    if (thisRequest === latestRequest.current) setStatus({isLoading: false, hasFailed: !ok});
  }

  async function loadGroups(ids: string[]) {
    const {itemByGroupId, groupsById} = props;
    const loaded = await outcome(fetchGroupsByIdList, {platform: osName, groupIds: ids});
    if (!loaded.ok) return false;
    const found = loaded.value.groupInfos.map(({id}) => id);
    forget(ids.filter(id => !found.includes(id) && !groupsById[id].id).flatMap(id => itemByGroupId[id].convs));
    return true;
  }

  /** Marks the notices of a deleted group as read: without a row to open them, their red dot would stay. */
  function forget(convIds: string[]) {
    if (!convIds.length) return;
    props.enterConversation({convIds, success: setBadge});
    props.leaveConversation({conversation: convIds[0]});
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for new groups, not for each new `load`
  useEffect(() => {
    const others = groupIds.filter(id => !requestedIds.current.has(id));
    if (others.length || !latestRequest.current) load(others);
  }, [groupIds]);
  return {...status, load: () => load()};
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  rest: {flexGrow: 1},
  loading: {position: 'absolute', top: NAV_BAR_HEIGHT, pointerEvents: 'none'},
});
