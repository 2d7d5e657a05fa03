import {byName} from '@/app/components/lists/byName';
import type {PageContentHandle} from '@/app/components/lists/pageConfig';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ColumnAdd} from '@/app/img';
import {open} from '@/app/router';
import {GroupSpecialUserListContainer} from '@/packages/content/containers/GroupSpecialUserListContainer';
import type {GroupInfo} from '@/packages/content/model/group/selectors/groups';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';

interface Viewer {
  site: GroupInfo;
  groupId: string;
  activeUserId?: string;
  isGroupOwner?: boolean;
  isGroupAdmin?: boolean;
  isSysAdmin?: boolean;
}

/** The readers of a recognized column; its managers bring and remove them. */
export function openColumnMembers({site, groupId, activeUserId, ...roles}: Viewer) {
  const {isGroupOwner, isGroupAdmin, isSysAdmin} = roles;
  const groupType = site.subType;
  const currentUserIsAdmin = isGroupAdmin || isGroupOwner || isSysAdmin;
  const askForStatuses = ({datas = []}: {datas?: {user: {objectId: string}}[]}, {props}: PageContentHandle) => {
    const targetUserIds = datas.map(({user}) => user.objectId);
    if (targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'user'});
  };
  open('GENERAL_LIST_VIEW', {
    title: '专栏成员',
    Container: GroupSpecialUserListContainer,
    listConfig: {
      ...{groupId, group: site, groupType, activeUserId, isGroupOwner, isSysAdmin, currentUserIsAdmin},
      injectedActions: {fetchUserFollowStatus},
      onFetchDataDone: askForStatuses,
      navConfig: {
        showRightImage: currentUserIsAdmin,
        rightImage: ColumnAdd,
        rightLabel: '添加',
        rightClickEvent: currentUserIsAdmin ? () => open('GROUP_SEARCH_MEMBER', {groupId, groupType}) : undefined,
      },
      pageConfig: {
        listPropName: 'datas',
        hideSeperator: true,
        actionSheetOptions: ['移除该成员', '取消'],
        listCellOpers: byName('operationGroupRelationUsers'),
        listCellProps: {
          ...byName('group', 'groupId', 'groupType', 'activeUserId', 'isGroupOwner', 'isSysAdmin'),
          isGroupAdmin: 'currentUserIsAdmin',
        },
        location: ListViewLocations.GROUP_MEMBER_CELL,
      },
    },
  });
}
