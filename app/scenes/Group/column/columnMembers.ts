import {byName} from '@/app/components/lists/byName';
import type {PageContentHandle} from '@/app/components/lists/pageConfig';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ColumnAdd} from '@/app/img';
import {open} from '@/app/router';
import {GroupSpecialUserListContainer} from '@/packages/content/containers/GroupSpecialUserListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import type {GroupPageProps} from '../groupPage';
import {eventFromFind, reportFromFind} from './column';

interface MemberPage {
  datas?: {user: {objectId: string}}[];
}

/** After every page: how the viewer stands to the people on it. */
export function onFetchDataDone(result: MemberPage | undefined, {props}: PageContentHandle) {
  const targetUserIds = (result?.datas ?? []).map(({user}) => user.objectId);
  if (targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'user'});
}

type Opener = Pick<GroupPageProps, 'site' | 'groupId' | 'groupType' | 'activeUserId' | 'comeFrom'> &
  Pick<GroupPageProps, 'isGroupOwner' | 'isGroupAdmin' | 'isSysAdmin'>;

/** From the page of the column, where an editor adds nobody. */
export function handleToGroupMember(page: GroupPageProps) {
  reportFromFind(page.comeFrom, '发现-专栏-点击成员列表用户');
  openColumnMembers(page, page.isGroupOwner || page.isSysAdmin);
}

/** Opens the list of all members, where those who run the column look after them. */
export function openColumnMembers(page: Opener, mayAdd: boolean) {
  const {site: group, groupId, activeUserId, isGroupOwner, isGroupAdmin, isSysAdmin, comeFrom} = page;
  const groupType = page.groupType || group.subType;
  open('GENERAL_LIST_VIEW', {
    title: '专栏成员',
    Container: GroupSpecialUserListContainer,
    listConfig: {
      groupId,
      group,
      groupType,
      activeUserId,
      isGroupOwner,
      isGroupAdmin,
      isSysAdmin,
      currentUserIsAdmin: isGroupAdmin || isGroupOwner || isSysAdmin,
      injectedActions: {fetchUserFollowStatus},
      onFetchDataDone,
      customAnalytices: eventFromFind(comeFrom, '发现-专栏-点击专栏成员'),
      customFocusAnalytices: eventFromFind(comeFrom, '发现-专栏-点击成员列表关注按钮'),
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
        listCellOpers: byName(
          ...['deleteGroupMembers', 'deleteGroupAdmins', 'addGroupAdmins', 'operationGroupRelationUsers'],
        ),
        listCellProps: {
          ...byName('group', 'groupId', 'groupType', 'isGroupOwner', 'isSysAdmin', 'activeUserId'),
          ...byName('customAnalytices', 'customFocusAnalytices'),
          isGroupAdmin: 'currentUserIsAdmin',
        },
      },
    },
  });
}
