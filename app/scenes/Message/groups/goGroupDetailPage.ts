import {calcuStatFromParam} from '@/app/constants/attribution';
import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';

interface GroupLink {
  groupId: string;
  SocialType?: string;
  title?: string;
}

const statKinds: Record<GroupSubType, string> = {
  [PLATE]: 'plate',
  [ACTIVITY]: 'activity',
  [EVENT]: '',
  [CAMPUS]: 'school',
  [SPECIAL_COLUMN]: 'column',
  [CLASS_SITE]: 'classSite',
};

export function goGroupDetailPage({groupId, SocialType = '', title}: GroupLink) {
  const kind = getOwnValue(statKinds, SocialType) ?? '';
  const from = calcuStatFromParam(kind, {source: 'message', subSource: '', objectId: groupId});
  switch (SocialType) {
    case PLATE:
      return open('PLATE_HOME_VIEW', {groupId, from});
    case ACTIVITY:
      return open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType: ACTIVITY, from});
    case CAMPUS:
      return open('CAMPUS_DETAIL', {groupId, groupName: title, from});
    default:
      return open('GROUP_DETAIL_VIEW', {groupId, groupType: SocialType, from});
  }
}
