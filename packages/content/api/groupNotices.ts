import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {array, count, parse, parseRequired, rowsOf} from '@/packages/common/schemas';
import {Feed} from '../model/records/feed/Feed';
import {GroupMember} from '../model/records/group/GroupMember';
import {notice} from '../model/records/group/GroupNotice';

const notices = array(notice);

export const fetchGroupNotice = createCloudCall('wexaFetchGroupNotice', ({data}) => ({
  data: parseRequired(notices, data),
}));
export const addGroupNotice = createCloudCall('wexaAddGroupNotice', answer => parseRequired(notices, answer));
export const deleteGroupNotice = createCloudCall('wexaDeleteGroupNotice');

export const fetchGroupNoticeFeeds = createCacheableCall('wexaFetchGroupNoticeFeeds', ({data, totalCnt}) => {
  const rows = rowsOf(data);
  const feeds = rows.map(({feed}) => Feed.fromCloudFuncResult(feed));
  return {
    feeds,
    feedIds: feeds.flatMap(({id}) => id ?? []),
    // the author of a notice needn't be a member of the class
    members: rows.map(({member}) => GroupMember.fromCloudFuncResult(member)).filter(({id}) => id),
    creators: rows.map(({creator}) => ({user: creator, detail: creator?.detail})),
    totalCnt: parse(count, totalCnt),
  };
});
