import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {FollowRow} from '@/packages/common/contract/follows';
import {
  anything,
  array,
  count,
  dictionary,
  number,
  object,
  oneOf,
  parse,
  parseRequired,
  rowsOf,
  type Schema,
  text,
  textOrEmpty,
} from '@/packages/common/schemas';
import {type FollowStatus, followStatusEnum} from '../followStatus';
import {serviceProvider} from '../serviceProvider';

function parseRows(list: FollowRow[], totalCnt: number) {
  const rows = rowsOf(list);
  return {
    userInfoList: rows.map(({userInfo}) => serviceProvider.parseUserInfoImmutable(userInfo)),
    userDetailList: rows.map(({detailInfo}) => serviceProvider.parseUserDetailImmutable(detailInfo)),
    totalCnt: parse(count, totalCnt),
  };
}

export const fetchUserFollowers = createCacheableCall('wexaFetchFollowers', ({followerList, totalCnt}) =>
  parseRows(followerList, totalCnt),
);
export const fetchUserFollowees = createCacheableCall('wexaFetchFollowees', ({followeeList, totalCnt}) =>
  parseRows(followeeList, totalCnt),
);

export const follow = createCloudCall('wexaFollow', ({followee, point}) => {
  const user = serviceProvider.parseUserInfoImmutable(followee?.user);
  return {point: number.read(point), followee: {user, firstLabel: text.read(followee?.firstLabel)}};
});
export const unfollow = createCloudCall('wexaUnfollow');

type Status = AnswerOf<'wexaFetchUserFollowStatus'>['data'][number];

const status = oneOf(...Object.values(followStatusEnum)) as Schema<FollowStatus>;
const statuses = array(object<Status>({userId: textOrEmpty, status}));

export async function fetchUserFollowStatus(params: ParamsOf<'wexaFetchUserFollowStatus'>) {
  const {targetUserIds, type, currentUserId} = params;
  const {data} = await runCloudFunc('wexaFetchUserFollowStatus', {targetUserIds, type, currentUserId});
  return {data: parseRequired(statuses, data)};
}
fetchUserFollowStatus.cloudFuncName = 'wexaFetchUserFollowStatus';

export async function fetchUserFolloweeList({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserFolloweeList', {userId});
  const letters = Object.entries(parseRequired(dictionary(array(anything)), data)).map(
    ([letter, users]) => [letter, users.map(user => serviceProvider.parseUserInfoImmutable(user))] as const,
  );
  return {
    userList: letters.flatMap(([, users]) => users),
    res: Object.fromEntries(letters.map(([letter, users]) => [letter, users.map(({id}) => id!)])),
  };
}
fetchUserFolloweeList.cloudFuncName = 'wexaFetchUserFolloweeList';

export const fetchFollowInfo = async ({userId}: {userId: string}) =>
  parseRequired(number, await runCloudFunc('wexaFetchUserUnreadFollowCount', {userId}));
fetchFollowInfo.cloudFuncName = 'wexaFetchUserUnreadFollowCount';
