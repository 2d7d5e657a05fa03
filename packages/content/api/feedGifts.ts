import {calling, reading} from '@/packages/common/cloud/calls';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import {count, need, number, object, rowsOf, take, time, words} from '@/packages/common/kinds';
import {LikeDetail} from '../model/records/feed/LikeDetail';

export const giftCounts = object<GiftCounts>({heart: count, flower: count, dog: count, reward: count});

export const fetchFeedDeluxeLikeCountDetail = reading(
  'wexaFetchFeedDeluxeLikeCountDetail',
  ({userList, userCount, giftCountDetail}) => ({
    userList: rowsOf(userList),
    userCount: take(count, userCount),
    giftCountDetail: need(giftCounts, giftCountDetail),
  }),
);

export const fetchFeedDeluxeLikeDetails = calling(
  'wexaFetchFeedDeluxeLikeDetails',
  ({likeDetails, userList, totalCnt, rewardAmount}) => ({
    likeDetails: rowsOf(likeDetails).map(LikeDetail.fromCloudFuncResult),
    userList,
    totalCnt: take(count, totalCnt),
    rewardAmount: take(count, rewardAmount),
  }),
);

export const fetchFeedRewardRecord = calling('wexaFetchFeedRewardList', ({datas, totalCnt, rewardAmount}) => {
  const rows = rowsOf(datas);
  return {
    datas: rows.map(({id, user, createdAt, amount}) => ({
      id: take(words, id),
      userId: take(words, user?.objectId),
      createdAt: time.read(createdAt),
      amount: number.read(amount),
    })),
    users: rows.map(({user}) => user),
    totalCnt: take(count, totalCnt),
    rewardAmount: take(count, rewardAmount),
  };
});
