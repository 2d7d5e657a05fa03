import type {PlainAction, Thunk} from '@/packages/common/actions';
import {activeUserId} from '@/packages/user/selectors/session';
import {type AppScore, type FlagAction, GuideActionTypes} from './GuideActionTypes';

interface Done {
  onSuccess?: () => void;
}

const send =
  (made: PlainAction, onSuccess?: () => void): Thunk<Promise<void>> =>
  async dispatch => {
    dispatch(made);
    onSuccess?.();
  };

/** These actions record that the user has seen a guide. They close nothing on the screen. */
const hide =
  (name: FlagAction) =>
  ({onSuccess}: Done = {}) =>
    send({type: GuideActionTypes[name]}, onSuccess);

/** The action contains `result`, but no reducer reads it. */
const set =
  (name: FlagAction | 'SET_HIDE_ACTIVITY_GUIDE') =>
  (result: unknown = {}) =>
    send({type: GuideActionTypes[name], payload: {result}});

/**
 * Records that the general guide was shown. `hideGuide` of `DialogManager` is another function: it closes a guide's
 * card.
 */
export const hideGuide = hide('HIDE_GUIDE');
export const hideRewardGuide = hide('HIDE_REWARD_GUIDE');
export const hideRewardRecordGuide = hide('HIDE_REWARD_RECORD_GUIDE');
export const hideColumnGuide = hide('HIDE_COLUMN_GUIDE');
export const hideClassGuide = hide('HIDE_CLASS_GUIDE');
export const hideClassInviteGuide = hide('HIDE_CLASS_INVITE_GUIDE');
export const hidePlateArticleGuide = hide('HIDE_PLATE_ARTICLE_GUIDE');
export const hideColumnArticleGuide = hide('HIDE_COLUMN_ARTICLE_GUIDE');
export const hideColumnMemberGuide = hide('HIDE_COLUMB_MEMBER_GUIDE');
export const hidePlateRecommondGroupGuide = hide('HIDE_PLATE_RECOMMOND_GROUP_GUIDE');
export const hideColumnRecommondArtGuide = hide('HIDE_COLUMN_RECOMMOND_ART_GUIDE');
export const hidePlateRecommondArtGuide = hide('HIDE_PLATE_RECOMMOND_ART_GUIDE');
export const hideActivityGuide = hide('HIDE_ACTIVITY_GUIDE');
export const hideFeedDetailAtGuide = hide('HIDE_FEED_DETAIL_AT_GUIDE');
export const hideActivityDetailAtGuide = hide('HIDE_ACTIVITY_DETAIL_AT_GUIDE');
export const hideFeedDetailForwardGuide = hide('HIDE_FEED_DETAIL_FORWARD_GUIDE');
export const hideTimelineDetailAtGuide = hide('HIDE_TIMELINE_DETAIL_AT_GUIDE');
export const hideTimelineForwardGuide = hide('HIDE_TIMELINE_FORWARD_GUIDE');
export const hideTimelineCommunityGuide = hide('HIDE_TIMELINE_COMMUNITY_GUIDE');
export const hideForwardEditAtGuide = hide('HIDE_FORWARD_EDIT_AT_GUIDE');
export const hideFeedReviewAtGuide = hide('HIDE_FEED_REVIEW_AT_GUIDE');
export const hideDynamicMessageGuideGuide = hide('HIDE_DYNAMIC_MESSAGE_GUIDE');
export const hideClassSiteWorkGuideGuide = hide('HIDE_CLASS_SITE_MY_WORK');
export const hideDynamicLetterGuide = hide('HIDE_DYNAMIC_LETTER');

/** Despite its name, this makes the guide show again. */
export const setHideActivityGuide = set('SET_HIDE_ACTIVITY_GUIDE');
/** Like `hide…`, this action and the following ones record that the user has seen a guide. */
export const setHideIntegralGuide = set('HIDE_INTEGRAL_GUIDE');
export const setHidePublishTagGuide = set('HIDE_PUBLISH_TAG_GUIDE');
export const setHideCreateCorpusGuide = set('HIDE_CREATE_CORPUS_GUIDE');
export const setHideCorpusListGuide = set('HIDE_CORPUS_LIST_GUIDE');
export const setHideDailyPreviewGuide = set('HIDE_PREVIEW_DAILY_GUIDE');

export const hideApplyCertificationSuccessGuide = ({userId, onSuccess}: {userId: string} & Done) =>
  send({type: GuideActionTypes.HIDE_APPLY_CERTIFICATION_SUCCESS, payload: {userId}}, onSuccess);

/** Replaces all four values for the rating prompt. */
export const hideAppScore = ({onSuccess, ...payload}: AppScore & Done) =>
  send({type: GuideActionTypes.HIDE_APP_SCORE, payload}, onSuccess);

export const setJoinViaInviteCodeResult =
  ({userId, result}: {userId?: string; result: unknown}): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const payload = {userId: userId ?? activeUserId(getState()) ?? '', result};
    dispatch({type: GuideActionTypes.JOIN_GROUP_VIA_INVITE_CODE, payload});
  };

export const setIsJustRegister = (isJustRegister: boolean) =>
  send({type: GuideActionTypes.IS_REGISTER, payload: {isJustRegister}});
