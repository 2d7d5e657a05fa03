import {action} from '@/packages/common/actions';

/**
 * Stores how many articles the signed-in user contributed to an activity. `clearMyContributeList` instead removes all
 * stored activity details and contributions.
 */
export const onUpdateActivityInfo = (
  data: {clearMyContributeList?: boolean; totalCnt?: number},
  {groupId}: {groupId?: string} = {},
) =>
  action(
    'UPDATE_ACTIVITY_INFO',
    data.clearMyContributeList
      ? {clearMyContributeList: true}
      : {groupId, totalCnt: data.totalCnt, isUpdateMyContributeCnt: true},
  );
