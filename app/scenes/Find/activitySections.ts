import {sortBy} from '@/app/services/SortUtils';
import {timeOf} from '@/packages/common/dateFormat';
import type {GroupRow} from '@/packages/content/model/records/group/Group';

export type ActivityGroup = Pick<
  GroupRow,
  | 'id'
  | 'name'
  | 'subType'
  | 'status'
  | 'endTime'
  | 'bannerImg'
  | 'coverImage'
  | 'activityType'
  | 'articleCnt'
  | 'joinCnt'
>;

type Row = {title: string} | {group: ActivityGroup; isLast: boolean};

/** The running activities, then the ended ones, the most recently ended first. Each section begins with its title. */
export function activityRows(groups: readonly ActivityGroup[]): Row[] {
  const known = [...new Map(groups.map(group => [group.id, group])).values()];
  const ended = known
    .filter(({status}) => status === 'expired')
    .map(group => ({...group, endTimeNumber: timeOf(group.endTime) || 0}))
    .sort(sortBy('endTimeNumber', false));
  const section = (title: string, activities: ActivityGroup[]): Row[] =>
    activities.length
      ? [{title}, ...activities.map((group, index) => ({group, isLast: index === activities.length - 1}))]
      : [];
  return [
    ...section(
      '进行中',
      known.filter(({status}) => status === 'activated'),
    ),
    ...section('已结束', ended),
  ];
}
