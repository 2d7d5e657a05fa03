import {createCacheableCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {GroupSummary} from '@/packages/common/contract/education';
import type {Medal, UserComment, UserReview} from '@/packages/common/contract/profiles';
import {
  array,
  count,
  dictionary,
  flag,
  number,
  object,
  parseRequired,
  text,
  textOrEmpty,
  timeOrEmpty,
  withDefault,
} from '@/packages/common/schemas';

type Written = ParamsOf<'wexaFetchCommentByUser'> & {platform?: string};

const comments = array(
  object<UserComment>({
    commentId: textOrEmpty,
    commentCreator: textOrEmpty,
    commentCreatorAvatar: text,
    parentType: textOrEmpty,
    parentCreator: textOrEmpty,
    parentCreatorName: textOrEmpty,
    feedId: text,
    feedTitle: text,
    groupId: text,
    groupSubType: text,
    groupTitle: text,
    abstract: textOrEmpty,
    createdAt: timeOrEmpty,
  }),
);

export const fetchUserComments = async ({pageSize, maxTime, userId, platform}: Written) =>
  parseRequired(comments, await runCloudFunc('wexaFetchCommentByUser', {pageSize, maxTime, userId, platform}));

const reviews = array(
  object<UserReview>({
    reviewId: textOrEmpty,
    reviewCreator: textOrEmpty,
    reviewCreatorAvatar: text,
    feedId: textOrEmpty,
    feedTitle: textOrEmpty,
    parentCreator: textOrEmpty,
    parentCreatorName: textOrEmpty,
    score: count,
    abstract: textOrEmpty,
    createdAt: timeOrEmpty,
  }),
);

export const fetchUserReviews = async ({pageSize, maxTime, userId, platform}: Written) =>
  parseRequired(reviews, await runCloudFunc('wexaFetchReviewByUser', {pageSize, maxTime, userId, platform}));

const profileCounts = object<AnswerOf<'wexaFetchUserProfileCounts'>>({
  articleCount: count,
  wordCount: count,
  likeDegree: count,
  followeeCount: count,
  followerCount: count,
});

const countsOf = (answer: object) => parseRequired(profileCounts, answer);

export const fetchUserProfileCounts = createCacheableCall('wexaFetchUserProfileCounts', countsOf);

/** Fetches only counts, like `fetchUserProfileCounts`. */
export const fetchUserPopoverAvatarInfo = createCacheableCall('wexaFetchUserPopoverAvatarInfo', countsOf);

const medals = array(
  object<Medal>({
    name: textOrEmpty,
    imgUrl: textOrEmpty,
    desc: textOrEmpty,
    require: textOrEmpty,
    applyCondition: textOrEmpty,
    canApply: flag,
  }),
);

export async function fetchUserMedal({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserMedal', {userId});
  return {data: parseRequired(medals, data)};
}
fetchUserMedal.cloudFuncName = 'wexaFetchUserMedal';

/** Schema for a group on the page of achievements. */
export const groupSummary = object<GroupSummary>({
  groupId: textOrEmpty,
  groupName: textOrEmpty,
  subType: textOrEmpty,
  coverImage: textOrEmpty,
  articCnt: count,
  memberCnt: count,
  dailyArticCnt: count,
});

const achvDatas = object<AnswerOf<'wexaFetchUserAchvDatas'>>({
  feedCount: count,
  reviewCount: count,
  wordCount: count,
  integralValue: count,
  integralRank: withDefault(number, -1),
  hasSchool: flag,
  groups: array(groupSummary),
});

export const fetchUserAchvDatas = async ({userId}: {userId: string}) =>
  parseRequired(achvDatas, await runCloudFunc('wexaFetchUserAchvDatas', {userId}));
fetchUserAchvDatas.cloudFuncName = 'wexaFetchUserAchvDatas';

const month = object<{income: number; pay: number}>({income: count, pay: count});
const wallet = object<AnswerOf<'wexaFetchUserWalletInfo'>['wallet']>({
  balance: count,
  miles: count,
  milesIncome: count,
  monthCount: dictionary(dictionary(month)),
});

export const fetchUserWallet = async ({userId}: {userId: string}) =>
  parseRequired(wallet, (await runCloudFunc('wexaFetchUserWalletInfo', {userId})).wallet);
fetchUserWallet.cloudFuncName = 'wexaFetchUserWalletInfo';
