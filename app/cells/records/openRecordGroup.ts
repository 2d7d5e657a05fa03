import {calcuStatFromParam} from '@/app/constants/attribution';
import {ACTIVITY, CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {ContributeRecordData} from './ContributeRecord';

export function openRecordGroup({groupId, groupSubType, groupName}: ContributeRecordData, feedId?: string) {
  if (!groupId) return;
  const from = (kind: string) => calcuStatFromParam(kind, {source: 'feedDetail', subSource: '', objectId: feedId});
  const group = {groupId, groupType: groupSubType};
  switch (groupSubType) {
    case CLASS_SITE:
      return open('GROUP_DETAIL_VIEW', {...group, from: from('classSite')});
    case SPECIAL_COLUMN:
      return open('GROUP_DETAIL_VIEW', {...group, from: from('column')});
    case PLATE:
      return open('PLATE_HOME_VIEW', {...group, plateName: groupName, from: from('plate')});
    case ACTIVITY:
      return open('ACTIVITY_PRACTICE_DETAILS', group);
  }
}
