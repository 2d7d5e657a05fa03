import {useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {atLeastZero, GroupRow} from '@/app/cells/groups/GroupRow';
import {PillButton} from '@/app/cells/parts/PillButton';
import {openGroup} from '@/app/cells/timeline/openDynamic';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {EndFooter, LoadMoreFooter} from '@/app/components/lists/ListFooter';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {blockPresses} from '@/app/router/PressGuard';
import type {SceneProps} from '@/app/router/sceneTable';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {GroupSummary} from '@/packages/common/contract/education';
import {outcome} from '@/packages/common/outcome';
import {unfollowGroup} from '@/packages/content/actions/groupFollows';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {followStatusEnum} from '@/packages/user/followStatus';
import {getUserAchvDatas} from '@/packages/user/selectors/belongings';

type CommunityProps = SceneProps['MY_FOCUS_COMMUNITY'];

const communities = {
  props: (state, {userId}) => ({
    userAchvDatas: getUserAchvDatas(state, userId),
    statusById: state.user.activeUserFollowStatus,
  }),
  actions: {unfollowGroup, fetchUserFollowStatus},
} satisfies ContainerSpec<CommunityProps>;

/** All communities of the user. He can leave those that he follows, except classes. */
const FocusCommunityScene = (props: CommunityProps) => (
  <Container spec={communities} component={FocusCommunityView} {...props} />
);
export default FocusCommunityScene;

type ViewProps = CommunityProps & ProvidedProps<typeof communities>;

function FocusCommunityView({userAchvDatas, cancelFocusCallback, ...props}: ViewProps) {
  const [groups, setGroups] = useState<readonly GroupSummary[]>(userAchvDatas.groups ?? []);
  const deleteDataCallback = ({groupId}: GroupSummary) => {
    // the next row moves up: the second tap of a double tap must not unfollow it too
    blockPresses();
    setGroups(held => held.filter(group => group.groupId !== groupId));
    cancelFocusCallback?.();
  };
  return (
    <View style={styles.page}>
      {groups.length ? (
        <Communities {...props} groups={groups} deleteDataCallback={deleteDataCallback} />
      ) : (
        <EmptyView emptyType="EMPTY_NO_FOLLOW" desc="还没有加入喜欢的社区哟~" containerStyle={styles.empty} />
      )}
      <NavBar title="关注的社区" showLeftImage />
    </View>
  );
}

interface ListProps extends Pick<ViewProps, 'unfollowGroup' | 'fetchUserFollowStatus' | 'statusById'> {
  groups: readonly GroupSummary[];
  deleteDataCallback: (group: GroupSummary) => void;
}

/** The user's school, his classes and his own columns are listed without being followed, so they have no button. */
function Communities({groups, fetchUserFollowStatus: fetchStatus, statusById, ...cell}: ListProps) {
  const targetUserIds = groups.map(({groupId}) => groupId);
  const {state, reload} = useFirstLoad(fetchStatus, {targetUserIds, type: 'group'});
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
      {groups.map(group => (
        <FocusCommunityCell
          key={group.groupId}
          data={group}
          mayLeave={group.subType !== CLASS_SITE && statusById.get(group.groupId) === followStatusEnum.FOLLOWED}
          {...cell}
        />
      ))}
      {state === 'failed' ? <LoadMoreFooter text="点击重新加载" onPress={reload} /> : <EndFooter />}
    </ScrollView>
  );
}

interface CellProps extends Pick<ListProps, 'unfollowGroup' | 'deleteDataCallback'> {
  data: GroupSummary;
  mayLeave: boolean;
}

function FocusCommunityCell({data, mayLeave, unfollowGroup: unfollow, deleteDataCallback}: CellProps) {
  const {groupId, groupName: name, subType, coverImage, articCnt, memberCnt} = data;
  const leave = async (button: TouchButtonHandle) => {
    button.handleLoading(true);
    const left = await outcome(unfollow, {groupId, groupType: subType});
    button.handleLoading(false);
    if (!left.ok) return;
    showToast({text: '取消关注成功', type: 'success'});
    // admins of a group still belong to it after unfollowing
    if (!left.value?.isAdmin) deleteDataCallback(data);
  };
  return (
    <GroupRow
      group={{id: groupId, name, subType, coverImage}}
      hasNoDesc
      counts={`${atLeastZero(articCnt)}篇作品 / ${atLeastZero(memberCnt)}成员`}
      right={mayLeave && <PillButton isQuiet text="已关注" onPress={leave} />}
      onPress={() => openGroup({id: groupId, name, subType})}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  empty: {flexGrow: 1, paddingTop: 150},
});
