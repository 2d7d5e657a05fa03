import {useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {countOf, GroupRow} from '@/app/cells/groups/GroupRow';
import {PillButton} from '@/app/cells/parts/PillButton';
import {openGroup} from '@/app/cells/timeline/openDynamic';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {EndFooter} from '@/app/components/lists/ListFooter';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {holdPresses} from '@/app/router/PressGuard';
import type {SceneProps} from '@/app/router/sceneTable';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';
import type {AchvGroup} from '@/packages/common/contract/education';
import {outcome} from '@/packages/common/outcome';
import {unfollowGroup} from '@/packages/content/actions/groupFollows';
import {getUserAchvDatas} from '@/packages/user/selectors/belongings';

type CommunityProps = SceneProps['MY_FOCUS_COMMUNITY'];

const communities = {
  props: (state, {userId}) => ({userAchvDatas: getUserAchvDatas(state, userId)}),
  actions: {unfollowGroup},
} satisfies ContainerSpec<CommunityProps>;

/** All communities of the user; he can leave any but his classes. */
const FocusCommunityScene = (props: CommunityProps) => (
  <Container spec={communities} component={FocusCommunityView} {...props} />
);
export default FocusCommunityScene;

type ViewProps = CommunityProps & GivenBy<typeof communities>;

function FocusCommunityView({userAchvDatas, cancelFocusCallback, unfollowGroup: unfollow}: ViewProps) {
  const [groups, setGroups] = useState<readonly AchvGroup[]>(userAchvDatas.groups ?? []);
  const deleteDataCallback = ({groupId}: AchvGroup) => {
    // the next one moves up, under the same finger
    holdPresses();
    setGroups(held => held.filter(group => group.groupId !== groupId));
    cancelFocusCallback?.();
  };
  return (
    <View style={styles.page}>
      {groups.length ? (
        <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
          {groups.map(group => (
            <FocusCommunityCell
              key={group.groupId}
              data={group}
              unfollowGroup={unfollow}
              deleteDataCallback={deleteDataCallback}
            />
          ))}
          <EndFooter />
        </ScrollView>
      ) : (
        <EmptyView emptyType="EMPTY_NO_FOLLOW" desc="还没有加入喜欢的社区哟~" containerStyle={styles.empty} />
      )}
      <NavBar title="关注的社区" showLeftImage />
    </View>
  );
}

interface CellProps extends Pick<ViewProps, 'unfollowGroup'> {
  data: AchvGroup;
  deleteDataCallback: (group: AchvGroup) => void;
}

function FocusCommunityCell({data, unfollowGroup: unfollow, deleteDataCallback}: CellProps) {
  const {groupId, groupName: name, subType, coverImage, articCnt, memberCnt} = data;
  const leave = async (button: TouchButtonHandle) => {
    button.handleLoading(true);
    const {ok} = await outcome(unfollow, {groupId, groupType: subType});
    button.handleLoading(false);
    if (!ok) return;
    showToast({text: '取消关注成功', type: 'success'});
    deleteDataCallback(data);
  };
  return (
    <GroupRow
      group={{id: groupId, name, subType, coverImage}}
      hasNoDesc
      counts={`${countOf(articCnt)}篇作品 / ${countOf(memberCnt)}成员`}
      right={subType !== CLASS_SITE && <PillButton isQuiet text="已关注" onPress={leave} />}
      onPress={() => openGroup({id: groupId, name, subType})}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  empty: {flexGrow: 1, paddingTop: 150},
});
