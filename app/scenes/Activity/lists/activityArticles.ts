import {byName} from '@/app/components/lists/byName';
import {ListViewLocations} from '@/app/constants/listLocations';

/** What the lists of an activity's articles have in common. */
export const activityArticles = {
  listPropName: 'datas',
  hideSeperator: true,
  showCommentTime: true,
  location: ListViewLocations.ACTIVITY_RANKING_LIST,
  listCellProps: byName('from', 'rightType'),
} as const;

export const originOf = (objectId: string) => ({source: 'activityDetail', subSource: '', objectId});
