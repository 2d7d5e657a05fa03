import {open} from '@/app/router';
import type {PlainDaily} from './data/dailySelectors';

/** Name and picture of the current user, for the notices that his comments send. */
export interface Commenter {
  nickname?: string;
  avatar?: string;
}

export function openDailyComments(daily: PlainDaily, userId?: string, reader?: Commenter, from = daily.objectId) {
  const {objectId: id = '', title, type, commentCount} = daily;
  const {nickname, avatar} = reader ?? {};
  open('COMMENT_LIST', {
    commentCount,
    isGroupAdmin: false,
    parentInfo: {id, type: 'dailyReport'},
    notifyPayload: {userId, nickname, avatar, reportId: id, reportName: title, reportType: type},
    title: '日报反馈',
    placeholder: '输入内容参加评论…',
    from: {source: 'dailyReport', subSource: '', objectId: from},
  });
}
