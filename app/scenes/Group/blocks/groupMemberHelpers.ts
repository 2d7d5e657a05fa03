import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CAMPUS, CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import type {GroupInfo} from '@/packages/content/model/group/selectors';

export interface MemberStripProps {
  site: GroupInfo;
  groupType?: string;
  membDetailInfos?: readonly MemberRow[];
  adminCnt?: number;
}

/** The text beside the avatars, and the analytics event of a tap. */
export function memberConfig({site, adminCnt}: MemberStripProps) {
  switch (site.subType) {
    case SPECIAL_COLUMN:
      return {analticePayload: {code: 30302, event: '专栏详情-查看专栏编辑'}};
    case PLATE:
      return {
        memberCntInfo: `版主(${atLeastZero(adminCnt)})`,
        analticePayload: {code: 30103, event: '版块详情-查看版主'},
      };
    case CLASS_SITE:
      return {
        memberCntInfo: `${atLeastZero(site.memberCnt)}位成员`,
        analticePayload: {code: 40202, event: '班级详情-查看班级成员'},
      };
    default:
      return undefined;
  }
}

/** Whether only admins appear among the members: true except for classes and schools. */
export const showAdminOnly = ({site}: Pick<MemberStripProps, 'site'>) =>
  site.subType !== CLASS_SITE && site.subType !== CAMPUS;

/** The members whose avatars show. The class star is left out, because `ClassStar` shows it. */
export function getShowingMemberList({site, membDetailInfos = []}: MemberStripProps) {
  const {subType, siteStarMem} = site;
  const limit = subType === CLASS_SITE && siteStarMem ? 2 : 3;
  return membDetailInfos
    .filter(({userInfo}) => !siteStarMem || userInfo.id !== siteStarMem)
    .filter(({membInfo}) => !showAdminOnly({site}) || membInfo.isAdmin)
    .slice(0, limit)
    .map(({userInfo}) => userInfo);
}

/** Opens the full member list. */
export function moreMember({site, groupType}: Pick<MemberStripProps, 'site' | 'groupType'>) {
  const groupId = site.id ?? '';
  if (site.subType === CLASS_SITE) open('CLASS_MEMBERS', {groupId});
  else open('GROUP_MEMBER', {groupId, groupType});
}
