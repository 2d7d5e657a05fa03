import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {FollowRow} from '@/packages/common/contract/follows';
import {serviceProvider} from '../serviceProvider';

const parseRows = (rows: FollowRow[], totalCnt: number) => ({
  userInfoList: rows.map(({userInfo}) => serviceProvider.parseUserInfoImmutable(userInfo)),
  userDetailList: rows.map(({detailInfo}) => serviceProvider.parseUserDetailImmutable(detailInfo)),
  totalCnt,
});

export async function fetchUserFollowers(params: ParamsOf<'wexaFetchFollowers'>) {
  const {followerList, totalCnt} = await runCloudFunc('wexaFetchFollowers', {...params});
  return parseRows(followerList, totalCnt);
}
fetchUserFollowers.cloudFuncName = 'wexaFetchFollowers';

export async function fetchUserFollowees(params: ParamsOf<'wexaFetchFollowees'>) {
  const {followeeList, totalCnt} = await runCloudFunc('wexaFetchFollowees', {...params});
  return parseRows(followeeList, totalCnt);
}
fetchUserFollowees.cloudFuncName = 'wexaFetchFollowees';

export async function follow(params: {userId: string}) {
  const answer = await runCloudFunc('wexaFollow', params);
  const {followee} = answer;
  return {...answer, followee: {...followee, user: serviceProvider.parseUserInfoImmutable(followee?.user)}};
}

export const unfollow = (params: {userId: string}) => runCloudFunc('wexaUnfollow', params);

export const fetchUserFollowStatus = (params: ParamsOf<'wexaFetchUserFollowStatus'>) => {
  const {targetUserIds, type, currentUserId} = params;
  return runCloudFunc('wexaFetchUserFollowStatus', {targetUserIds, type, currentUserId});
};
fetchUserFollowStatus.cloudFuncName = 'wexaFetchUserFollowStatus';

export async function fetchUserFolloweeList({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserFolloweeList', {userId});
  const letters = Object.entries(data).map(
    ([letter, users]) => [letter, users.map(serviceProvider.parseUserInfoImmutable)] as const,
  );
  return {
    userList: letters.flatMap(([, users]) => users),
    res: Object.fromEntries(letters.map(([letter, users]) => [letter, users.map(({id}) => id!)])),
  };
}
fetchUserFolloweeList.cloudFuncName = 'wexaFetchUserFolloweeList';

export const fetchFollowInfo = ({userId}: {userId: string}) => runCloudFunc('wexaFetchUserUnreadFollowCount', {userId});
fetchFollowInfo.cloudFuncName = 'wexaFetchUserUnreadFollowCount';
