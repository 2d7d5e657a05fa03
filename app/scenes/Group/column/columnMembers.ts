import type {FollowStatusActions} from '@/app/cells/strips/stripLists';
import {openList} from '@/app/components/lists/generalList';
import type {PageContentHandle, PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ColumnAdd} from '@/app/img';
import {open} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {GroupSpecialUserListContainer} from '@/packages/content/containers/GroupSpecialUserListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import type {GroupPageProps} from '../groupPage';
import {eventIfFromFind, trackIfFromFind} from './column';

interface MemberPage {
  datas?: {user: {objectId: string}}[];
}

/** Called with each loaded page of the member list: fetches whether the signed-in user follows these members. */
export function onFetchDataDone(result: MemberPage | undefined, {props}: PageContentHandle<FollowStatusActions>) {
  const targetUserIds = (result?.datas ?? []).map(({user}) => user.objectId);
  if (targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'user'});
}

type Opener = Pick<GroupPageProps, 'site' | 'groupId' | 'groupType' | 'activeUserId' | 'comeFrom'> &
  Pick<GroupPageProps, 'isGroupOwner' | 'isGroupAdmin' | 'isSysAdmin'>;

/** Opens the member list from the column's page, where only the owner and system administrators can add members. */
export function handleToGroupMember(page: GroupPageProps) {
  trackIfFromFind(page.comeFrom, '发现-专栏-点击成员列表用户');
  openColumnMembers(page, page.isGroupOwner || page.isSysAdmin);
}

type MemberProps =
  'group' | 'groupType' | 'isGroupOwner' | 'isSysAdmin' | 'activeUserId' | 'customAnalytices' | 'customFocusAnalytices';

/** Opens the list of a column's members and followers, from which managers can remove people. */
export function openColumnMembers(page: Opener, mayAdd: boolean) {
  const {site: group, groupId, activeUserId, isGroupOwner, isGroupAdmin, isSysAdmin, comeFrom} = page;
  const groupType = (page.groupType || group.subType) as GroupSubType | undefined;
  openList<
    typeof GroupSpecialUserListContainer,
    PassedFromOpener<MemberProps> & FollowStatusActions & {currentUserIsAdmin?: boolean}
  >({
    title: '专栏成员',
    Container: GroupSpecialUserListContainer,
    listConfig: {
      groupId,
      group,
      groupType,
      activeUserId,
      isGroupOwner,
      isSysAdmin,
      currentUserIsAdmin: isGroupAdmin || isGroupOwner || isSysAdmin,
      injectedActions: {fetchUserFollowStatus},
      onFetchDataDone,
      customAnalytices: eventIfFromFind(comeFrom, '发现-专栏-点击专栏成员'),
      customFocusAnalytices: eventIfFromFind(comeFrom, '发现-专栏-点击成员列表关注按钮'),
      navConfig: {
        showRightImage: mayAdd,
        rightImage: ColumnAdd,
        rightLabel: '添加成员',
        rightClickEvent: mayAdd ? () => open('GROUP_SEARCH_MEMBER', {groupId, groupType}) : undefined,
      },
      pageConfig: {
        listPropName: 'datas',
        location: ListViewLocations.GROUP_MEMBER_CELL,
        hideSeperator: true,
        actionSheetOptions: ['移除该成员', '取消'],
        listCellOpers: passThrough('operationGroupRelationUsers'),
        listCellProps: {
          ...passThrough('group', 'groupId', 'groupType', 'isGroupOwner', 'isSysAdmin', 'activeUserId'),
          ...passThrough('customAnalytices', 'customFocusAnalytices'),
          isGroupAdmin: 'currentUserIsAdmin',
        },
      },
    },
  });
}
