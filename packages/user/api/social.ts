import {reading} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {AchvGroup} from '@/packages/common/contract/education';
import type {Medal, UserComment, UserReview} from '@/packages/common/contract/profiles';
import {array, byKey, count, date, flag, need, number, object, or, text, words} from '@/packages/common/kinds';

type Written = ParamsOf<'wexaFetchCommentByUser'> & {platform?: string};

const comments = array(
  object<UserComment>({
    commentId: words,
    commentCreator: words,
    commentCreatorAvatar: text,
    parentType: words,
    parentCreator: words,
    parentCreatorName: words,
    feedId: text,
    feedTitle: text,
    groupId: text,
    groupSubType: text,
    groupTitle: text,
    abstract: words,
    createdAt: date,
  }),
);

export const fetchUserComments = async ({pageSize, maxTime, userId, platform}: Written) =>
  need(comments, await runCloudFunc('wexaFetchCommentByUser', {pageSize, maxTime, userId, platform}));

const reviews = array(
  object<UserReview>({
    reviewId: words,
    reviewCreator: words,
    reviewCreatorAvatar: text,
    feedId: words,
    feedTitle: words,
    parentCreator: words,
    parentCreatorName: words,
    score: count,
    abstract: words,
    createdAt: date,
  }),
);

export const fetchUserReviews = async ({pageSize, maxTime, userId, platform}: Written) =>
  need(reviews, await runCloudFunc('wexaFetchReviewByUser', {pageSize, maxTime, userId, platform}));

const profileCounts = object<AnswerOf<'wexaFetchUserProfileCounts'>>({
  articleCount: count,
  wordCount: count,
  likeDegree: count,
  followeeCount: count,
  followerCount: count,
});

const countsOf = (answer: object) => need(profileCounts, answer);

export const fetchUserProfileCounts = reading('wexaFetchUserProfileCounts', countsOf);

export const fetchUserPopoverAvatarInfo = reading('wexaFetchUserPopoverAvatarInfo', countsOf);

const medals = array(
  object<Medal>({name: words, imgUrl: words, desc: words, require: words, applyCondition: words, canApply: flag}),
);

export async function fetchUserMedal({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserMedal', {userId});
  return {data: need(medals, data)};
}
fetchUserMedal.cloudFuncName = 'wexaFetchUserMedal';

/** A group on a page of achievements. */
export const achvGroup = object<AchvGroup>({
  groupId: words,
  groupName: words,
  subType: words,
  coverImage: words,
  articCnt: count,
  memberCnt: count,
  dailyArticCnt: count,
});

const achvDatas = object<AnswerOf<'wexaFetchUserAchvDatas'>>({
  feedCount: count,
  reviewCount: count,
  wordCount: count,
  integralValue: count,
  integralRank: or(number, -1),
  hasSchool: flag,
  groups: array(achvGroup),
});

export const fetchUserAchvDatas = async ({userId}: {userId: string}) =>
  need(achvDatas, await runCloudFunc('wexaFetchUserAchvDatas', {userId}));
fetchUserAchvDatas.cloudFuncName = 'wexaFetchUserAchvDatas';

const month = object<{income: number; pay: number}>({income: count, pay: count});
const wallet = object<AnswerOf<'wexaFetchUserWalletInfo'>['wallet']>({
  balance: count,
  miles: count,
  milesIncome: count,
  monthCount: byKey(byKey(month)),
});

export const fetchUserWallet = async ({userId}: {userId: string}) =>
  need(wallet, (await runCloudFunc('wexaFetchUserWalletInfo', {userId})).wallet);
fetchUserWallet.cloudFuncName = 'wexaFetchUserWalletInfo';
