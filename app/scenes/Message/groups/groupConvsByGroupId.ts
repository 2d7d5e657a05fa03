import {timeOf} from '@/packages/common/dateFormat';
import type {ConversationRow} from '@/packages/messaging/selectors/conversations';

export interface GroupNotices {
  groupId: string;
  /** Ids of the conversations that contain the group's notices. */
  convs: string[];
  totalUnreadCount: number;
  updatedAt?: string;
}

export interface NoticeGroups {
  /** Sorted by the latest notice, newest first. */
  groupIds: string[];
  itemByGroupId: {[groupId: string]: GroupNotices};
}

const NONE: ConversationRow[] = [];
const moment = (time?: string) => timeOf(time) || 0;
const made = new WeakMap<ConversationRow[], NoticeGroups>();

/** Groups conversations by their group. Returns the same object for the same list, so that views don't re-render. */
export function groupConvsByGroupId({convList = NONE}: {convList?: ConversationRow[]}): NoticeGroups {
  const known = made.get(convList);
  if (known) return known;
  const itemByGroupId: NoticeGroups['itemByGroupId'] = {};
  for (const {conv} of convList) {
    const {groupId} = conv.attributes;
    itemByGroupId[groupId] ??= {groupId, convs: [], totalUnreadCount: 0};
    const item = itemByGroupId[groupId];
    item.convs.push(conv.id);
    item.totalUnreadCount += conv.unreadCount;
    if (moment(conv.updatedAt) > moment(item.updatedAt)) item.updatedAt = conv.updatedAt;
  }
  const items = Object.values(itemByGroupId).sort((one, other) => moment(other.updatedAt) - moment(one.updatedAt));
  const groups = {groupIds: items.map(({groupId}) => groupId), itemByGroupId};
  made.set(convList, groups);
  return groups;
}
