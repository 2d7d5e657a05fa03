import {calling, reading} from '@/packages/common/cloud/calls';
import {array, count, need, rowsOf, take} from '@/packages/common/kinds';
import {Feed} from '../model/records/feed/Feed';
import {GroupMember} from '../model/records/group/GroupMember';
import {notice} from '../model/records/group/GroupNotice';

const notices = array(notice);

export const fetchGroupNotice = calling('wexaFetchGroupNotice', ({data}) => ({data: need(notices, data)}));
export const addGroupNotice = calling('wexaAddGroupNotice', answer => need(notices, answer));
export const deleteGroupNotice = calling('wexaDeleteGroupNotice');

export const fetchGroupNoticeFeeds = reading('wexaFetchGroupNoticeFeeds', ({data, totalCnt}) => {
  const rows = rowsOf(data);
  const feeds = rows.map(({feed}) => Feed.fromCloudFuncResult(feed));
  return {
    feeds,
    feedIds: feeds.flatMap(({id}) => id ?? []),
    // who wrote a notice needn't be in the class
    members: rows.map(({member}) => GroupMember.fromCloudFuncResult(member)).filter(({id}) => id),
    creators: rows.map(({creator}) => ({user: creator, detail: creator?.detail})),
    totalCnt: take(count, totalCnt),
  };
});
