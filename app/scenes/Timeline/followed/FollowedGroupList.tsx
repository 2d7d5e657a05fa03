import {StyleSheet} from 'react-native';
import {atLeastZero, GroupRow, type GroupRowFields} from '@/app/cells/groups/GroupRow';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {DefaultNoFollowing} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus, hasUnfollowed} from '@/packages/user/actions/follows';

interface FollowedGroupListProps {
  dataType: 'followedGroups' | 'typedUserGroups';
  userId?: string;
  activeUserId?: string;
}

const injectedActions = {fetchUserFollowStatus, hasUnfollowed};

export const FollowedGroupList = (props: FollowedGroupListProps) => (
  <GroupListContainer {...props} component={Columns} groupType={SPECIAL_COLUMN} injectedActions={injectedActions} />
);

interface ColumnsProps
  extends GroupListProvidedProps,
    Pick<FollowedGroupListProps, 'dataType' | 'userId'>,
    BoundActions<typeof injectedActions> {}

function Columns({dataType, userId, groups, activeUserId, fetchDatas, ...props}: ColumnsProps) {
  // the request for "typedUserGroups" returns all columns at once
  const isComplete = dataType === 'typedUserGroups';
  const pages = useLocalPagination<GroupRowFields>({
    async fetchPage(page) {
      const pagingMode = page ? 'pullLoad' : 'pageLoad';
      const answer = await outcome(fetchDatas, {platform: osName, page, pagingMode, noCache: true});
      if (!answer.ok || !answer.value) throw answer;
      const rows: GroupRowFields[] = answer.value.datas.map(plain);
      const targetUserIds = rows.flatMap(({id}) => id ?? []);
      if (targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'group'});
      return rows;
    },
    isLast: rows => isComplete || !rows.length,
    // a column that the viewer unfollows disappears only from his own list
    isRemoved: ({id}) => userId === activeUserId && props.hasUnfollowed(id),
  });
  // stored columns show until the first page has loaded
  const isFirstMissing = !pages.rows.length && (pages.isLoading || pages.hasFailed);
  const storedGroups = isFirstMissing ? (groups ?? []) : [];
  const reload = async () => {
    await pages.refresh();
    pages.list.current?.onLoadingMoreDone();
  };
  const shown = storedGroups.length
    ? {...pages, rows: storedGroups, hasMore: true, hasMoreFailed: true, loadMore: reload}
    : pages;
  return (
    <PagedList
      pages={shown}
      manuallyLoadMore={isFirstMissing}
      hideFooter={pages.isLoading}
      empty={
        <NoDataView
          emptyIcon={DefaultNoFollowing}
          emptyText="没遇到喜欢的专栏是件头疼事"
          containerStyle={styles.empty}
        />
      }
      keyExtractor={({id}, index) => id ?? String(index)}
      renderItem={({item}) => <FollowedGroupCell data={item} activeUserId={activeUserId} />}
    />
  );
}

function FollowedGroupCell({data, activeUserId}: {data: GroupRowFields; activeUserId?: string}) {
  const {id: groupId, articleCnt, followerCount} = data;
  const from = calcuStatFromParam('column', {source: 'userDetail', subSource: '', objectId: activeUserId});
  return (
    <GroupRow
      group={data}
      counts={`${atLeastZero(articleCnt)}篇作品 · ${atLeastZero(followerCount)}名成员`}
      right={<FollowButton followeeId={groupId} type="group" />}
      onPress={() => open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, from})}
    />
  );
}

const styles = StyleSheet.create({empty: {flexGrow: 1, paddingTop: 150}});
