import {action} from '@/packages/common/actions';

/** How much the signed-in user handed in for an activity; or that all of it is to be forgotten. */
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
