import type {ImageSourcePropType} from 'react-native';
import {calcuStatFromParam} from '@/app/constants/attribution';
import * as ImageAssets from '@/app/img';
import {open} from '@/app/router';
import {openMembership} from '../Web/openMembership';
import * as lists from './mineLists';
import type {MineProps} from './mineProps';

export interface MineItem {
  text: string;
  iconUri: ImageSourcePropType;
  customAnalPayload?: {event: string};
  action: () => void;
  /** A second line of text. */
  data?: string;
}

type Target = (props: MineProps) => void;

/** An entry of the "mine" tab. Opens the login page if nobody is signed in. */
const entry =
  (text: string, iconUri: ImageSourcePropType, target: Target) =>
  (props: MineProps): MineItem => ({
    text,
    iconUri,
    action: () => (props.isUserLogined ? target(props) : open('LOGIN_VIEW')),
  });

/** An entry whose taps are reported to analytics. */
const trackedEntry =
  (text: string, iconUri: ImageSourcePropType, target: Target) =>
  (props: MineProps): MineItem => ({
    ...entry(text, iconUri, target)(props),
    customAnalPayload: {event: `我的-点击${text}`},
  });

export const getPublicArticleItemCfg = trackedEntry(
  '公开文章',
  ImageAssets.MineCenterArticle,
  lists.openPublicArticles,
);
export const getMyMomentsCfg = trackedEntry('我的动态', ImageAssets.MineCenterDynamic, lists.openMoments);
export const getPrivArticleItemCfg = trackedEntry('私密文章', ImageAssets.MineCenterPrivate, lists.openPrivateArticles);
export const getMyHomeworkCfg = trackedEntry('我的作业', ImageAssets.MineCenterWork, lists.openHomework);
export const getMyDraftsItemCfg = trackedEntry('我的草稿', ImageAssets.MineCenterDraft, lists.openDrafts);
export const getMySchoolCfg = trackedEntry('我的学校', ImageAssets.MineCenterSchool, openSchool);
export const getMyClassItemCfg = trackedEntry('我的班级', ImageAssets.MineCenterClass, lists.openClasses);
export const getMySpecColumnItemCfg = trackedEntry('我的专栏', ImageAssets.MineCenterColumn, lists.openColumns);
/** The link to the activities in which the user takes part. */
export const getMyJoinActivity = trackedEntry('活动记录', ImageAssets.MineCenterActivity, lists.openActivities);
export const getMyCollectionItemCfg = trackedEntry('收藏作品', ImageAssets.MineCenterCollect, lists.openCollection);

/** The link to the wallet. */
export const getMyWallet = trackedEntry('我的钱包', ImageAssets.MineWallet, () => open('MY_WALLET'));
/** The link to the user's miles. */
export const getWEXA = trackedEntry('WEXA里程', ImageAssets.Mileage, () => open('MILEAGE_WEXA'));
/** The link to the web page about memberships. */
export const getWEXAVip = trackedEntry('WEXA会员', ImageAssets.Vipwexa, ({activeUserId}) =>
  openMembership(activeUserId),
);
export const getMyCreditsItemCfg = trackedEntry('我的积分', ImageAssets.MineIntegral, () => open('INTERGRAL_VIEW'));

export const getInviteFriendCfg = entry('邀请好友', ImageAssets.MineInvitationCode, ({activeUserId}) =>
  open('INVITE_FRIEND', {activeUserId}),
);
export const getInviteCodeCfg = entry('邀请码', ImageAssets.MineInvitationGift, () => open('INVITE_CODE'));

/** The link to the submitted articles that the user can review, with their number. */
export const getArticleReviewCenter = (props: MineProps): MineItem => ({
  ...entry('文章审核中心', ImageAssets.MineCenterReviewCenter, () => open('AUDIT_INDEX'))(props),
  data: `${props.approvingCount || 0}篇作品待审核`,
});

/** The entries of the grid, in display order. */
export const getItemConfigs = (props: MineProps): MineItem[] =>
  [
    getPublicArticleItemCfg,
    getMyMomentsCfg,
    getPrivArticleItemCfg,
    getMyHomeworkCfg,
    getMyDraftsItemCfg,
    getMySchoolCfg,
    getMyClassItemCfg,
    getMySpecColumnItemCfg,
    getMyJoinActivity,
    getMyCollectionItemCfg,
  ].map(configure => configure(props));

export const getAccountConfigs = (props: MineProps): MineItem[] =>
  [getMyWallet, getWEXA, getWEXAVip, getMyCreditsItemCfg].map(configure => configure(props));

export const getStatisticConfigs = ({activeUserAchvInfo}: MineProps) => ({
  feedCount: activeUserAchvInfo?.feedCount || 0,
  reviewCount: activeUserAchvInfo?.reviewCount || 0,
  integralRank: activeUserAchvInfo?.integralRank || 0,
});

export const handleToMyArticle = lists.openArticlesFromCount;
/** Opens the reviews on the user's profile. On a certified teacher's profile they are inside the first tab. */
export const handleToMyReview = ({activeUserId, activeUserDetail}: MineProps) =>
  open('PERSONAL_PROFILE', {
    userId: activeUserId,
    activeTab: activeUserDetail?.teacherIdentifiedStatus === 'review_passed' ? 0 : 2,
    defaultPage: 2,
  });
export const handleToIntegralPoint = ({activeUserAchvInfo}: MineProps) =>
  open('SCORE_BOARD', {level: activeUserAchvInfo?.integralRank, score: activeUserAchvInfo?.integralValue});

function openSchool({activeUserDetail, activeUserId}: MineProps) {
  const {campus} = activeUserDetail;
  const from = calcuStatFromParam('school', {source: 'mine', subSource: '', objectId: activeUserId});
  if (campus) open('CAMPUS_DETAIL', {groupId: campus, from});
  else lists.openMissingSchoolHint();
}
