export const GuideActionTypes = {
  HIDE_GUIDE: 'hide_guide',
  HIDE_COLUMN_GUIDE: 'hide_column_guide',
  HIDE_CLASS_GUIDE: 'hide_Class_guide',
  HIDE_CLASS_INVITE_GUIDE: 'hide_class_invite_guide',
  HIDE_PLATE_ARTICLE_GUIDE: 'HIDE_PLATE_ARTICLE_GUIDE',
  HIDE_COLUMN_ARTICLE_GUIDE: 'HIDE_COLUMN_ARTICLE_GUIDE',
  HIDE_COLUMB_MEMBER_GUIDE: 'HIDE_COLUMB_MEMBER_GUIDE',
  HIDE_PLATE_RECOMMOND_GROUP_GUIDE: 'HIDE_PLATE_RECOMMOND_GROUP_GUIDE',
  HIDE_COLUMN_RECOMMOND_ART_GUIDE: 'HIDE_COLUMN_RECOMMOND_ART_GUIDE',
  HIDE_PLATE_RECOMMOND_ART_GUIDE: 'HIDE_PLATE_RECOMMOND_ART_GUIDE',
  HIDE_ACTIVITY_GUIDE: 'HIDE_ACTIVITY_GUIDE',
  SET_HIDE_ACTIVITY_GUIDE: 'SET_HIDE_ACTIVITY_GUIDE',
  JOIN_GROUP_VIA_INVITE_CODE: 'JOIN_GROUP_VIA_INVITE_CODE',
  IS_REGISTER: 'IS_REGISTER',
  HIDE_INTEGRAL_GUIDE: 'HIDE_INTEGRAL_GUIDE',
  HIDE_PUBLISH_TAG_GUIDE: 'HIDE_PUBLISH_TAG_GUIDE',
  HIDE_CREATE_CORPUS_GUIDE: 'HIDE_CREATE_CORPUS_GUIDE',
  HIDE_CORPUS_LIST_GUIDE: 'HIDE_CORPUS_LIST_GUIDE',
  HIDE_PREVIEW_DAILY_GUIDE: 'HIDE_PREVIEW_DAILY_GUIDE',
  HIDE_TIMELINE_FORWARD_GUIDE: 'HIDE_TIMELINE_FORWARD_GUIDE',
  HIDE_TIMELINE_COMMUNITY_GUIDE: 'HIDE_TIMELINE_COMMUNITY_GUIDE',
  HIDE_FEED_DETAIL_FORWARD_GUIDE: 'HIDE_FEED_DETAIL_FORWARD_GUIDE',
  HIDE_FEED_DETAIL_AT_GUIDE: 'HIDE_FEED_DETAIL_AT_GUIDE',
  HIDE_ACTIVITY_DETAIL_AT_GUIDE: 'HIDE_ACTIVITY_DETAIL_AT_GUIDE',
  HIDE_TIMELINE_DETAIL_AT_GUIDE: 'HIDE_TIMELINE_DETAIL_AT_GUIDE',
  HIDE_FORWARD_EDIT_AT_GUIDE: 'HIDE_FORWARD_EDIT_AT_GUIDE',
  HIDE_FEED_REVIEW_AT_GUIDE: 'HIDE_FEED_REVIEW_AT_GUIDE',
  HIDE_DYNAMIC_MESSAGE_GUIDE: 'HIDE_DYNAMIC_MESSAGE_GUIDE',
  HIDE_CLASS_SITE_MY_WORK: 'HIDE_CLASS_SITE_MY_WORK',
  HIDE_DYNAMIC_LETTER: 'HIDE_DYNAMIC_LETTER',
  HIDE_APP_SCORE: 'HIDE_APP_SCORE',
  HIDE_REWARD_GUIDE: 'HIDE_REWARD_GUIDE',
  HIDE_REWARD_RECORD_GUIDE: 'HIDE_REWARD_RECORD_GUIDE',
  HIDE_APPLY_CERTIFICATION_SUCCESS: 'HIDE_APPLY_CERTIFICATION_SUCCESS',
} as const;

type Types = typeof GuideActionTypes;

/** The flag in `GuideState` that each action sets. */
export const flagByAction = {
  HIDE_GUIDE: 'isShowed',
  HIDE_COLUMN_GUIDE: 'isShowColumnGuide',
  HIDE_CLASS_GUIDE: 'isShowClassGuide',
  HIDE_CLASS_INVITE_GUIDE: 'isShowClassInviteGuide',
  HIDE_PLATE_ARTICLE_GUIDE: 'isShowPlateArticleGuide',
  HIDE_COLUMN_ARTICLE_GUIDE: 'isShowColumnArticleGuide',
  HIDE_COLUMB_MEMBER_GUIDE: 'isShowColumnMemberGuide',
  HIDE_PLATE_RECOMMOND_GROUP_GUIDE: 'isShowPlateRecommondGroupGuide',
  HIDE_COLUMN_RECOMMOND_ART_GUIDE: 'isShowColumnRecommondArtGuide',
  HIDE_PLATE_RECOMMOND_ART_GUIDE: 'isShowPlateRecommondArtGuide',
  HIDE_ACTIVITY_GUIDE: 'isShowActivityGuide',
  HIDE_INTEGRAL_GUIDE: 'isShowIntegralGuide',
  HIDE_PUBLISH_TAG_GUIDE: 'isShowPublishTagGuide',
  HIDE_CREATE_CORPUS_GUIDE: 'isShowCreateCorpusGuide',
  HIDE_CORPUS_LIST_GUIDE: 'isShowCorpusListGuide',
  HIDE_PREVIEW_DAILY_GUIDE: 'isShowPreviewDailyGuide',
  HIDE_FEED_DETAIL_AT_GUIDE: 'isShowFeedDetailAtGuide',
  HIDE_FEED_DETAIL_FORWARD_GUIDE: 'isShowFeedDetailForwardGuide',
  HIDE_TIMELINE_DETAIL_AT_GUIDE: 'isShowTimelineDetailAtGuide',
  HIDE_TIMELINE_FORWARD_GUIDE: 'isShowTimelineForwardGuide',
  HIDE_TIMELINE_COMMUNITY_GUIDE: 'isShowTimelineCommunityGuide',
  HIDE_FORWARD_EDIT_AT_GUIDE: 'isShowForwardEditAtGuide',
  HIDE_FEED_REVIEW_AT_GUIDE: 'isShowFeedReviewAtGuide',
  HIDE_DYNAMIC_MESSAGE_GUIDE: 'isShowDynamicMessageGuide',
  HIDE_ACTIVITY_DETAIL_AT_GUIDE: 'isShowActivityDetailAtGuide',
  HIDE_CLASS_SITE_MY_WORK: 'isShowClassSiteWorkGuide',
  HIDE_DYNAMIC_LETTER: 'isShowDynamicLetter',
  HIDE_REWARD_GUIDE: 'isShowRewardGuide',
  HIDE_REWARD_RECORD_GUIDE: 'isShowRewardRecordGuide',
} as const satisfies Partial<Record<keyof Types, string>>;

export type FlagAction = keyof typeof flagByAction;
export type GuideFlag = (typeof flagByAction)[FlagAction];

/** The state of the prompt to rate the app. */
export interface AppScore {
  isShowed: boolean;
  /** When the user postponed the rating, in milliseconds; 0 if never. */
  delayFromTime: number;
  openCount: number;
  clickCount: number;
}

type FlagPayloads = {[T in Types[FlagAction | 'SET_HIDE_ACTIVITY_GUIDE']]: {result?: unknown} | undefined};

declare module '@/packages/common/actions' {
  interface ActionPayloads extends FlagPayloads {
    JOIN_GROUP_VIA_INVITE_CODE: {userId: string; result: unknown};
    IS_REGISTER: {isJustRegister: boolean};
    HIDE_APP_SCORE: AppScore;
    HIDE_APPLY_CERTIFICATION_SUCCESS: {userId: string};
  }
}
