import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import type {GuideFlag} from './GuideActionTypes';
import {GuideState} from './guideReducer';

const fresh = new GuideState();
const guideOf = (state: RootState) => state.guide ?? fresh;

const flag = (name: GuideFlag) => (state: RootState) => guideOf(state)[name];

/**
 * This selector and the following ones return whether the user has already seen a guide, not whether it is visible now.
 */
export const isGuideShowed = flag('isShowed');
export const isColumnGuideShowed = flag('isShowColumnGuide');
export const isClassGuideShowed = flag('isShowClassGuide');
/** Unlike the other flags, true while the guide is still to be shown. */
export const isShowClassInviteGuide = flag('isShowClassInviteGuide');
export const isPlateArticleGuideShowed = flag('isShowPlateArticleGuide');
export const isColumnArticleGuideShowed = flag('isShowColumnArticleGuide');
export const isColumnMemberGuideShowed = flag('isShowColumnMemberGuide');
export const isPlateRecommondGroupGuideShowed = flag('isShowPlateRecommondGroupGuide');
export const isColumnRecommondArtGuideShowed = flag('isShowColumnRecommondArtGuide');
export const isPlateRecommondArtGuideShowed = flag('isShowPlateRecommondArtGuide');
export const isActivityGuideShowed = flag('isShowActivityGuide');
export const isIntegralShowed = flag('isShowIntegralGuide');
export const isPublishTagShowed = flag('isShowPublishTagGuide');
export const isCreateCorpusShowed = flag('isShowCreateCorpusGuide');
export const isCorpusListShowed = flag('isShowCorpusListGuide');
export const isPreviewDailyShowed = flag('isShowPreviewDailyGuide');
export const isFeedDetailAtGuideShowed = flag('isShowFeedDetailAtGuide');
export const isFeedDetailForwardGuideShowed = flag('isShowFeedDetailForwardGuide');
export const isTimelineDetailAtGuideShowed = flag('isShowTimelineDetailAtGuide');
export const isTimelineForwardGuideShowed = flag('isShowTimelineForwardGuide');
export const isTimelineCommunityGuideShowed = flag('isShowTimelineCommunityGuide');
export const isForwardEditAtGuideShowed = flag('isShowForwardEditAtGuide');
export const isFeedReviewAtGuideShowed = flag('isShowFeedReviewAtGuide');
export const isDynamicMessageGuideShowed = flag('isShowDynamicMessageGuide');
export const isActivityDetailAtGuideShowed = flag('isShowActivityDetailAtGuide');
export const isClassSiteWorkShowed = flag('isShowClassSiteWorkGuide');
export const isDynamicLetterShowed = flag('isShowDynamicLetter');
export const isRewardGuideShowed = flag('isShowRewardGuide');
export const isRewardRecordGuideShowed = flag('isShowRewardRecordGuide');

/** Whether the user has just registered and hasn't closed the welcome card yet. */
export const getIsRegister = (state: RootState) => guideOf(state).isJustRegister;
export const getAppScore = (state: RootState) => guideOf(state).appScore;
/** The ids of the users who have seen the card for certified teachers. */
export const isApplyCertificationSuccessGuideShowed = (state: RootState) =>
  guideOf(state).isShowApplyCertificationSuccessGuide;
export const getJoinViaInviteCodeResult = (state: RootState, userId = activeUserId(state) ?? '') =>
  guideOf(state).joinViaInviteCodeResult[userId];
