import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import {count, number, object, parse, parseRequired, rowsOf, textOrEmpty, time} from '@/packages/common/schemas';
import {LikeDetail} from '../model/records/feed/LikeDetail';

/** Schema of the number of gifts of each kind. */
export const giftCounts = object<GiftCounts>({heart: count, flower: count, dog: count, reward: count});

export const fetchFeedDeluxeLikeCountDetail = createCacheableCall(
  'wexaFetchFeedDeluxeLikeCountDetail',
  ({userList, userCount, giftCountDetail}) => ({
    userList: rowsOf(userList),
    userCount: parse(count, userCount),
    giftCountDetail: parseRequired(giftCounts, giftCountDetail),
  }),
);

export const fetchFeedDeluxeLikeDetails = createCloudCall(
  'wexaFetchFeedDeluxeLikeDetails',
  ({likeDetails, userList, totalCnt, rewardAmount}) => ({
    likeDetails: rowsOf(likeDetails).map(LikeDetail.fromCloudFuncResult),
    userList,
    totalCnt: parse(count, totalCnt),
    rewardAmount: parse(count, rewardAmount),
  }),
);

export const fetchFeedRewardRecord = createCloudCall('wexaFetchFeedRewardList', ({datas, totalCnt, rewardAmount}) => {
  const rows = rowsOf(datas);
  return {
    datas: rows.map(({id, user, createdAt, amount}) => ({
      id: parse(textOrEmpty, id),
      userId: parse(textOrEmpty, user?.objectId),
      createdAt: time.read(createdAt),
      amount: number.read(amount),
    })),
    users: rows.map(({user}) => user),
    totalCnt: parse(count, totalCnt),
    rewardAmount: parse(count, rewardAmount),
  };
});
