import * as ImageAssets from '@/app/img';

export const guidancePictures = {
  NONE_IMAGE: ImageAssets.Photo1,
  PHOTO01: ImageAssets.Photo1,
  PHOTO02: ImageAssets.Photo2,
  PHOTO03: ImageAssets.Photo3,
  USER_GUIDE_CLASS: ImageAssets.UserGuideClass,
  USER_GUIDE_COLUMN_EDIT: ImageAssets.UserGuideColumnEdit,
  USER_GUIDE_COLUMN_LIST: ImageAssets.UserGuideColumnList,
  USER_GUIDE_FORM_LIST: ImageAssets.UserGuideForumList,
  USER_GUIDE_MY_COLUMN: ImageAssets.UserGuideMyColumn,
  USER_GUIDE_PROPOSITION_ANTHOLOGY: ImageAssets.UserGuidePropositionAnthology,
  USER_GUIDE_RECOMMEND_COLUMN: ImageAssets.UserGuideRecommendColumn,
  INVITE_STUDENTS: ImageAssets.InviteStudents,
  GUIDANCE_CLASS: ImageAssets.GuideClass,
  GUIDANCE_COLUMN_ADD: ImageAssets.GuideColumnAdd,
  GUIDANCE_ARTICLE: ImageAssets.GuideArticle,
  GUIDANCE_COLUMN_EDIT: ImageAssets.GuideColumnEditor,
  GUIDANCE_COLUMN: ImageAssets.GuideColumn,
  GUIDANCE_ACTIVITY: ImageAssets.SubmittedSuccessfully,
  PUBLISH_HOMEWORK: ImageAssets.FinishTheJob,
};

export type GuidanceImageType = keyof typeof guidancePictures;

export const GuidanceImageTypes = Object.fromEntries(Object.keys(guidancePictures).map(name => [name, name])) as {
  [Name in GuidanceImageType]: Name;
};
