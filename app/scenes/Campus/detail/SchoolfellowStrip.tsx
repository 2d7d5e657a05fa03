import type {FollowStatusActions} from '@/app/cells/strips/stripLists';
import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {CAMPUS} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {GroupSpecialUserListContainer} from '@/packages/content/containers/GroupSpecialUserListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {MembersCard} from '../../Group/blocks/MembersCard';
import {eventIfFromFind, trackIfFromFind} from '../../Group/column/column';
import {onFetchDataDone} from '../../Group/column/columnMembers';
import {type GroupPageProps, isManagerOf} from '../../Group/groupPage';

/** The first members of a school, with a link to all of them. */
export const SchoolfellowStrip = ({refreshCount, ...page}: GroupPageProps & {refreshCount: number}) => (
  <MembersCard page={page} groupType={CAMPUS} onPress={openSchoolfellows} refreshCount={refreshCount} loadsOnce />
);

function openSchoolfellows(page: GroupPageProps) {
  const {groupId, site, comeFrom} = page;
  trackIfFromFind(comeFrom, '发现-校园-点击校友列表');
  openList<
    typeof GroupSpecialUserListContainer,
    PassedFromOpener<'group' | 'customAnalytices'> & FollowStatusActions & {currentUserIsAdmin?: boolean}
  >({
    title: '校友',
    Container: GroupSpecialUserListContainer,
    listConfig: {
      groupId,
      groupType: CAMPUS,
      group: site,
      currentUserIsAdmin: isManagerOf(page),
      customAnalytices: eventIfFromFind(comeFrom, '发现-校园-点击校友'),
      injectedActions: {fetchUserFollowStatus},
      onFetchDataDone,
      navConfig: {containerStyle: {}},
      pageConfig: {
        listPropName: 'datas',
        hideSeperator: true,
        location: ListViewLocations.GROUP_MEMBER_CELL,
        listCellProps: {...passThrough('group', 'groupId', 'customAnalytices'), isGroupAdmin: 'currentUserIsAdmin'},
      },
    },
  });
}
