import {calling, reading} from '@/packages/common/cloud/calls';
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

export const fetchUserFollowers = reading('wexaFetchFollowers', ({followerList, totalCnt}) =>
  parseRows(followerList, totalCnt),
);
export const fetchUserFollowees = reading('wexaFetchFollowees', ({followeeList, totalCnt}) =>
  parseRows(followeeList, totalCnt),
);

export const follow = calling('wexaFollow', ({followee, point}) => {
  const user = serviceProvider.parseUserInfoImmutable(followee?.user);
  return {point: number.read(point), followee: {user, firstLabel: text.read(followee?.firstLabel)}};
});
export const unfollow = calling('wexaUnfollow');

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
