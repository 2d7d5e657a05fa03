import type {Ownership} from '@/packages/common/actions';
import type {Group} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';

/** The types of groups that everybody may see. Classes are only for their members. */
const OPEN_TO_ALL = new Set(['plate', 'interest', 'campus', 'activity']);

/** Fields that only members may see, or that depend on the current user. */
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

const asNonMember = (group: Group): Group => FOR_MEMBERS.reduce((shown, field) => shown.remove(field), group);

export const groupOwnership: Ownership<GroupState> = {
  shared: {
    groupById: groups => groups.filter(({subType = ''}) => OPEN_TO_ALL.has(subType)).map(asNonMember),
    groupList: true,
    plateList: true,
    groupTagsById: true,
    groupBannerById: true,
    schoolInfoById: true,
    schoolSquare: true,
    schoolDomainInfos: true,
  },
};
