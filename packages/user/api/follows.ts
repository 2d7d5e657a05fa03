import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {FollowRow} from '@/packages/common/contract/follows';
import {
  anything,
  array,
  byKey,
  count,
  type Kind,
  need,
  number,
  object,
  oneOf,
  rowsOf,
  take,
  text,
  words,
} from '@/packages/common/kinds';
import {type FollowStatus, followStatusEnum} from '../followStatus';
import {serviceProvider} from '../serviceProvider';

function parseRows(list: FollowRow[], totalCnt: number) {
  const rows = rowsOf(list);
  return {
    userInfoList: rows.map(({userInfo}) => serviceProvider.parseUserInfoImmutable(userInfo)),
    userDetailList: rows.map(({detailInfo}) => serviceProvider.parseUserDetailImmutable(detailInfo)),
    totalCnt: take(count, totalCnt),
  };
}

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
  const {followee, point} = await runCloudFunc('wexaFollow', params);
  const user = serviceProvider.parseUserInfoImmutable(followee?.user);
  return {point: number.read(point), followee: {user, firstLabel: text.read(followee?.firstLabel)}};
}

export const unfollow = (params: {userId: string}) => runCloudFunc('wexaUnfollow', params);

type Status = AnswerOf<'wexaFetchUserFollowStatus'>['data'][number];

const status = oneOf(...Object.values(followStatusEnum)) as Kind<FollowStatus>;
const statuses = array(object<Status>({userId: words, status}));

export async function fetchUserFollowStatus(params: ParamsOf<'wexaFetchUserFollowStatus'>) {
  const {targetUserIds, type, currentUserId} = params;
  const {data} = await runCloudFunc('wexaFetchUserFollowStatus', {targetUserIds, type, currentUserId});
  return {data: need(statuses, data)};
}
fetchUserFollowStatus.cloudFuncName = 'wexaFetchUserFollowStatus';

export async function fetchUserFolloweeList({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserFolloweeList', {userId});
  const letters = Object.entries(need(byKey(array(anything)), data)).map(
    ([letter, users]) => [letter, users.map(user => serviceProvider.parseUserInfoImmutable(user))] as const,
  );
  return {
    userList: letters.flatMap(([, users]) => users),
    res: Object.fromEntries(letters.map(([letter, users]) => [letter, users.map(({id}) => id!)])),
  };
}
fetchUserFolloweeList.cloudFuncName = 'wexaFetchUserFolloweeList';

export const fetchFollowInfo = async ({userId}: {userId: string}) =>
  need(number, await runCloudFunc('wexaFetchUserUnreadFollowCount', {userId}));
fetchFollowInfo.cloudFuncName = 'wexaFetchUserUnreadFollowCount';
