import {memo} from 'react';
import type {CellProps} from '@/app/components/lists/cell';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {CAMPUS, CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import type {UserSchool} from '@/app/constants/userTypes';
import {osName} from '@/app/platform/os';
import {collectStatDatas} from '@/app/services/analytics';
import {outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import type {Author} from '../parts/AuthorView';
import {FollowButton} from '../parts/FollowButton';
import {type MemberRoles, MemberRow} from './MemberRow';
import {profileOpener} from './PersonRow';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    operationGroupRelationUsers?: (params: any) => any;
  }

  interface PassedProps {
    groupType?: string;
    activeUserId?: string;
    /** Analytics events: `customAnalytices` for opening a profile, `customFocusAnalytices` for following a member. */
    customAnalytices?: AnalyticsPayload;
    customFocusAnalytices?: AnalyticsPayload;
  }
}

interface Member extends Author {
  detailId?: string;
}

interface Row extends Partial<CellProps> {
  userInfo?: Member;
  detailInfo?: UserSchool;
  member?: MemberRoles;
}

const sources: Record<string, object> = {
  [SPECIAL_COLUMN]: {source: 'columnDetail', subSource: 'columnEditor', objectId: ''},
  [PLATE]: {source: 'plateDetail', subSource: 'moderator', objectId: ''},
  [CLASS_SITE]: {source: 'classSiteDetail', subSource: 'classMembers', objectId: ''},
};

async function change({operations, passedProps}: Row, text: string, params: object) {
  const operation = operations?.operationGroupRelationUsers;
  if (!operation) return;
  const {ok, ...result} = await outcome(operation, {platform: osName, groupId: passedProps?.groupId, ...params});
  // `isAdmin`: an editor stays in the column although his follow has ended, so the toast "removed" would be wrong
  const isStillIn = 'value' in result && result.value?.isAdmin === true;
  if (ok && !isStillIn) showToast({text, type: 'success'});
}

const addEditor = (row: Row) => {
  const {id, detailId: detail, nickname} = row.userInfo ?? {};
  if (id) change(row, '添加编辑成功', {operationType: 'addGroupAdminPermission', newAdmin: {id, detail, nickname}});
};

const removal = (operationType: string, headerText: string, bodyText: string) => (row: Row) =>
  showDialog({
    headerText,
    bodyText,
    onConfirm: () => {
      change(row, '已成功移除！', {operationType, userIds: [row.userInfo?.id]});
    },
  });

const removeEditor = removal('removeAdminPermisson', '取消编辑', '确认要取消该编辑权限吗？');
const removeMember = removal('removeMemberFollow', '移除成员', '确认要移除该成员吗？');

type Entry = [text: string, press: (row: Row) => unknown];

function entriesOf({member, passedProps}: Row): Entry[] {
  const mayAppoint = passedProps?.isGroupOwner || passedProps?.isSysAdmin;
  if (mayAppoint && member?.isAdmin) return [['取消编辑权限', removeEditor]];
  const remove: Entry = ['移除该成员', removeMember];
  return mayAppoint ? [['设为专栏编辑', addEditor], remove] : [remove];
}

function openMenu(row: Row) {
  const {activeUserId, group} = row.passedProps ?? {};
  if (activeUserId && activeUserId === row.userInfo?.id) return showToast({text: '不能对自己进行操作'});
  if (group?.subType === CAMPUS) return;
  const entries = entriesOf(row);
  openActionSheetWith(entries.map(([text, press]) => [text, () => press(row)] as const));
}

/** A member of a column, or an alumnus of a school. */
const GroupMemberListCell = memo((given: Row) => {
  const row = {...given, userInfo: plain<Member>(given.userInfo), member: plain<MemberRoles | undefined>(given.member)};
  const {userInfo, member, passedProps} = row;
  if (!userInfo?.id) return null;
  const {customAnalytices, groupType = ''} = passedProps ?? {};
  const openProfile = profileOpener(userInfo.id, sources[groupType]);
  return (
    <MemberRow
      user={userInfo}
      detail={plain<UserSchool>(given.detailInfo)}
      member={member}
      subType={plain<any>(passedProps?.group)?.subType}
      longestName={8}
      right={<FollowButton followeeId={userInfo.id} customAnalPayload={passedProps?.customFocusAnalytices} />}
      onPress={() => {
        if (customAnalytices) collectStatDatas(customAnalytices);
        openProfile?.();
      }}
      onLongPress={passedProps?.isGroupAdmin && !member?.isOwner ? () => openMenu(row) : undefined}
    />
  );
});
export default GroupMemberListCell;
