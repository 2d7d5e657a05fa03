import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {useSelector} from 'react-redux';
import {Divider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {choicesOf, DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {ProcessListContainer} from '@/packages/content/containers/ProcessListContainer';
import {getGroupUserPerm} from '@/packages/content/model/group/selectors/members';
import {useGroupDetail} from '../../Group/useGroupDetail';

type MemberReviewProps = GroupProvidedProps & SceneProps['MEMBER_REVIEW'];

// The choices of the filter, and the state of the applications that each choice shows.
const rankNames = ['全部申请', '未审核', '已通过', '已拒绝'];
const rankValues = ['all', 'approving', 'approved', 'rejected'] as const;
const choices = choicesOf(rankNames);

/** The applications to join a class, which its managers approve or reject. */
export function MemberReviewView(props: MemberReviewProps) {
  const {site} = props;
  const {state, reload} = useGroupDetail(props);
  const [isShowMenu, setShowMenu] = useState(false);
  const [selectIndex, setSelectIndex] = useState(0);
  const category = rankValues[selectIndex];

  function content() {
    if (site.abstUser) return <Applications key={category} {...props} category={category} reloadClass={reload} />;
    if (state === 'failed') return <LoadFailedView reload={reload} containerStyle={styles.rest} />;
    return <LoadingView style={styles.loading} />;
  }
  return (
    <View style={styles.page}>
      <DropLabel text={rankNames[selectIndex]} isOpen={isShowMenu} onPress={() => setShowMenu(!isShowMenu)} />
      <Divider />
      <View style={styles.rest}>
        {content()}
        {isShowMenu && (
          <DropMenu
            staysOpen
            choices={choices}
            selected={rankNames[selectIndex]}
            onSelect={(_choice, index) => setSelectIndex(index)}
            onClose={() => setShowMenu(false)}
          />
        )}
      </View>
      <NavBar title="成员审核" showLeftImage />
    </View>
  );
}

interface ApplicationsProps extends MemberReviewProps {
  category: (typeof rankValues)[number];
  /** Called when the stored members, or the viewer's role in the class, may be outdated. */
  reloadClass: () => void;
}

function Applications(props: ApplicationsProps) {
  const {groupId, category, activeUserId, isGroupOwner, isSysAdmin, approveApply, reloadClass} = props;
  // not the prop `isGroupAdmin`: it is also true for users in the stored list of admins, which may be outdated
  const isAdmin = useSelector((state: RootState) => getGroupUserPerm(state, groupId, activeUserId).isGroupAdmin);
  const sending = useRef(new Set<string>());
  const list = useRef<PageContentHandle>(null);

  const decide = (operType: 'APPROVE' | 'REJECT') => async (statusId?: string) => {
    if (!statusId || sending.current.has(statusId)) return;
    sending.current.add(statusId);
    const answer = await approveApply({platform: osName, statusId, applyType: 'joinGroup', operType});
    sending.current.delete(statusId);
    const isDecided = answer && !answer.code;
    // another manager has already decided, or the viewer is no longer a manager
    if (!isDecided) list.current?.refreshDatas();
    if (!isDecided || operType === 'APPROVE') reloadClass();
  };
  return (
    <ProcessListContainer
      component={PageContent<ListPropsOf<typeof ProcessListContainer>>}
      getRef={(page: PageContentHandle) => {
        list.current = page;
      }}
      groupId={groupId}
      category={category}
      processType="applyJoinGroup"
      pageConfig={{
        activeUserId,
        listPropName: 'datas',
        hideSeperator: true,
        location: ListViewLocations.MEMBER_REVIEW_LIST,
        listCellOpers: {handlePass: decide('APPROVE'), handleReject: decide('REJECT')},
        actionSheetOptions: isGroupOwner || isAdmin || isSysAdmin ? ['通过审核', '拒绝申请', '取消'] : [],
      }}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  rest: {flex: 1},
  loading: {flex: 1, height: undefined},
});
