import {passThrough} from '@/app/components/lists/passThrough';
import {ListViewLocations} from '@/app/constants/listLocations';

/** Settings shared by the lists of an activity's articles. */
export const articleListConfig = {
  listPropName: 'datas',
  hideSeperator: true,
  showCommentTime: true,
  location: ListViewLocations.ACTIVITY_RANKING_LIST,
  listCellProps: passThrough('from', 'rightType'),
} as const;

export const activityListAttribution = (objectId: string) => ({source: 'activityDetail', subSource: '', objectId});
