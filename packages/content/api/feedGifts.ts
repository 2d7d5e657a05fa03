import {LikeDetail} from '../model/records/feed/LikeDetail';
import {calling, reading} from './calls';

export const fetchFeedDeluxeLikeCountDetail = reading('wexaFetchFeedDeluxeLikeCountDetail');

export const fetchFeedDeluxeLikeDetails = calling(
  'wexaFetchFeedDeluxeLikeDetails',
  ({likeDetails, userList, totalCnt, rewardAmount}) => ({
    likeDetails: (likeDetails ?? []).filter(Boolean).map(LikeDetail.fromCloudFuncResult),
    userList,
    totalCnt,
    rewardAmount,
  }),
);

export const fetchFeedRewardRecord = calling('wexaFetchFeedRewardList', ({datas, totalCnt, rewardAmount}) => ({
  datas: datas.map(({id, user, createdAt, amount}) => ({id, userId: user?.objectId ?? '', createdAt, amount})),
  users: datas.map(({user}) => user),
  totalCnt,
  rewardAmount,
}));
