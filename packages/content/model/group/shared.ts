import type {Ownership} from '@/packages/common/actions';
import type {Group} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';

/** Classes are for those who are in them. */
const OPEN_TO_ALL = new Set(['plate', 'interest', 'campus', 'activity']);

/** What the members of a group read, or how the viewer stands to it. */
const FOR_MEMBERS = [
  'groupNotices',
  'groupNoticeFeeds',
  'processCounts',
  'inviteCode',
  'isTopped',
  'readFlag',
  'newMsgCnt',
  'newArticleCnt',
] as const;

const asStranger = (group: Group): Group => FOR_MEMBERS.reduce((shown, field) => shown.remove(field), group);

export const groupOwnership: Ownership<GroupState> = {
  shared: {
    groupById: groups => groups.filter(({subType = ''}) => OPEN_TO_ALL.has(subType)).map(asStranger),
    groupList: true,
    plateList: true,
    groupTagsById: true,
    groupBannerById: true,
    schoolInfoById: true,
    schoolSquare: true,
    schoolDomainInfos: true,
  },
};
