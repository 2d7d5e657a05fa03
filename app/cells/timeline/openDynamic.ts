import {calcuStatFromParam} from '@/app/constants/attribution';
import {isForwardType, isPublishType} from '@/app/constants/DynamicTypes';
import {ACTIVITY, CAMPUS, CLASS_SITE, isActivity, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import type {Dynamic, DynamicGroup} from './dynamic';
import {analyticsPayloadOf} from './dynamicPayloads';

export const analyticsContextOf = ({status, config, passedProps}: Dynamic) => ({
  status,
  activeUserId: config?.activeUserId,
  passedProps,
});

export const reportArticleOpened = (row: Dynamic, fallback?: object) => {
  const payload = analyticsPayloadOf('count', analyticsContextOf(row)) ?? fallback;
  if (payload) collectStatDatas(payload);
};

export const openStatus = (statusId?: string) => {
  if (statusId) open('TIME_LINE_DETAIL', {statusId});
};

/** Opens a forward's own page; any other entry opens its article. */
export function openDynamic(row: Dynamic) {
  const {status = {}, feed, passedProps} = row;
  if (isForwardType(status.type)) return openStatus(status.id);
  if (!isPublishType(status.type) || !feed?.id) return;
  reportArticleOpened(row, {});
  open('FEED_DETAIL', {feedType: 'article', feedId: feed.id, from: calcuStatFromParam('feed', passedProps?.from)});
}

/**
 * Opens the profile of the entry's author. A group's own account has no profile: then its group opens, unless that is a
 * plate.
 */
export function openEntryAuthor({source, group, passedProps}: Dynamic) {
  const from = (kind: string) => calcuStatFromParam(kind, passedProps?.from);
  if (source && source.type !== 'abstract') {
    if (source.id) open('PERSONAL_PROFILE', {userId: source.id, from: from('user')});
    return;
  }
  const groupId = group?.id;
  switch (group?.subType) {
    case SPECIAL_COLUMN:
      return open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, from: from('column')});
    case CLASS_SITE:
      return open('GROUP_DETAIL_VIEW', {groupId, groupType: CLASS_SITE, from: from('classSite')});
    case CAMPUS:
      return open('CAMPUS_DETAIL', {groupId, from: from('school')});
    case ACTIVITY:
      return open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType: ACTIVITY, from: from('activity')});
  }
}

export function openGroup({id: groupId, name, subType}: DynamicGroup) {
  if (subType === PLATE) return open('PLATE_HOME_VIEW', {groupId, plateName: name});
  if (subType === CAMPUS) return open('CAMPUS_DETAIL', {groupId, groupName: name});
  if (isActivity(subType)) return open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType: ACTIVITY});
  open('GROUP_DETAIL_VIEW', {groupId, groupType: subType});
}
