import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {MemberRow} from '@/app/cells/people/MemberRow';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnAdd} from '@/app/img';
import {open, type SceneProps} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import type {MemberRow as Member} from '@/packages/content/containers/groupPeople';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {memberListOptions} from './memberListOptions';

type GroupMemberListProps = GroupProvidedProps &
  SceneProps['GROUP_MEMBER'] &
  BoundActions<{fetchUserFollowStatus: typeof fetchUserFollowStatus}>;

const FIRST_MEMBERS = 100;

export function GroupMemberListView(props: GroupMemberListProps) {
  const {site, groupId, groupType, isGroupOwner, isSysAdmin} = props;
  const storedMembers: Member[] = props.membDetailInfos ?? [];
  // computed once, so that the title doesn't change when the group's status arrives
  const [kind] = useState(() => memberListOptions(groupType, site.status));

  const fetchMembers = async (params: {groupId: string; page: number; count: number; pagingMode: 'pageLoad'}) => {
    const {ok, ...answer} = await outcome(props.fetchGroupMembers, params);
    if (!ok) throw answer;
    const {userList = []} = 'value' in answer ? answer.value : {};
    const targetUserIds = userList.map(({user}: {user: {objectId: string}}) => user.objectId);
    if (targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'user'});
  };
  const {state, reload} = useFirstLoad(fetchMembers, {groupId, page: 0, count: FIRST_MEMBERS, pagingMode: 'pageLoad'});

  const members = storedMembers.filter(
    ({membInfo, userInfo}) => userInfo.id && (kind.showsAll || site.status !== 'recognized' || membInfo.isAdmin),
  );
  if (kind.right === 'articles') members.sort((one, other) => articlesOf(other) - articlesOf(one));

  const [isRemoving, setRemoving] = useState(false);
  async function remove(userId: string) {
    setRemoving(true);
    const {ok} = await outcome(props.deleteGroupMembers, {groupId, removedList: [userId]});
    setRemoving(false);
    if (ok) showToast({text: '已成功移除！', type: 'success'});
  }
  const askToRemove = (userId: string) =>
    showDialog({headerText: '移除编辑', bodyText: '确认要移除该编辑吗？', onConfirm: () => remove(userId)});

  const subType = site.subType || groupType;
  const hasRoles = subType === SPECIAL_COLUMN || subType === CLASS_SITE;
  const renderMember = ({item}: {item: Member}) => {
    const {userInfo, detailInfo, membInfo} = item;
    const canRemove = groupType !== PLATE && isGroupOwner && !membInfo.isOwner;
    return (
      <MemberRow
        user={userInfo}
        detail={detailInfo}
        member={hasRoles ? membInfo : undefined}
        subType={subType}
        right={
          <>
            {kind.right === 'follow' && <FollowButton followeeId={userInfo.id} />}
            {kind.right === 'articles' && <Text style={styles.count}>{`文章${articlesOf(item)}篇`}</Text>}
          </>
        }
        onPress={profileOpener(userInfo.id, kind.from)}
        onLongPress={
          canRemove ? () => openActionSheetWith([['取消编辑权限', () => askToRemove(userInfo.id!)]]) : undefined
        }
      />
    );
  };
  const canAdd = kind.canAdd && (isGroupOwner || isSysAdmin);
  return (
    <View style={styles.page}>
      {!members.length && state === 'loading' && <LoadingView />}
      {!members.length && state === 'failed' && <LoadFailedView reload={reload} containerStyle={styles.failed} />}
      {members.length > 0 && (
        <RefreshListView
          data={members}
          keyExtractor={({userInfo}) => userInfo.id!}
          renderItem={renderMember}
          disableRefreshControl
          hideSeperator
          hideFooter
        />
      )}
      <NavBar
        title={kind.title}
        showLeftImage
        showRightImage={canAdd}
        rightImage={ColumnAdd}
        rightLabel="添加"
        rightClickEvent={
          canAdd
            ? () => open('GROUP_SEARCH_MEMBER', {groupId, groupType: groupType || site.subType || SPECIAL_COLUMN})
            : undefined
        }
      />
      {isRemoving && <LoadingOverlay />}
    </View>
  );
}

const articlesOf = ({detailInfo}: Member) => detailInfo.articleCount ?? 0;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  failed: {flex: 1},
  count: {fontSize: Sizes.font12, color: Colors.text75},
});
