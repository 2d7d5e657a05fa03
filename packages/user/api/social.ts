import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';

type Written = ParamsOf<'wexaFetchCommentByUser'> & {platform?: string};

export const fetchUserComments = ({pageSize, maxTime, userId, platform}: Written) =>
  runCloudFunc('wexaFetchCommentByUser', {pageSize, maxTime, userId, platform});

export const fetchUserReviews = ({pageSize, maxTime, userId, platform}: Written) =>
  runCloudFunc('wexaFetchReviewByUser', {pageSize, maxTime, userId, platform});

export const fetchUserProfileCounts = (params: ParamsOf<'wexaFetchUserProfileCounts'>) =>
  runCloudFunc('wexaFetchUserProfileCounts', params);
fetchUserProfileCounts.cloudFuncName = 'wexaFetchUserProfileCounts';

export const fetchUserPopoverAvatarInfo = (params: {userId: string}) =>
  runCloudFunc('wexaFetchUserPopoverAvatarInfo', params);
fetchUserPopoverAvatarInfo.cloudFuncName = 'wexaFetchUserPopoverAvatarInfo';

export const fetchUserMedal = ({userId}: {userId: string}) => runCloudFunc('wexaFetchUserMedal', {userId});
fetchUserMedal.cloudFuncName = 'wexaFetchUserMedal';

export const fetchUserAchvDatas = ({userId}: {userId: string}) => runCloudFunc('wexaFetchUserAchvDatas', {userId});
fetchUserAchvDatas.cloudFuncName = 'wexaFetchUserAchvDatas';

export const fetchUserWallet = async ({userId}: {userId: string}) =>
  (await runCloudFunc('wexaFetchUserWalletInfo', {userId})).wallet;
fetchUserWallet.cloudFuncName = 'wexaFetchUserWalletInfo';
