import * as permissions from '@/packages/user/selectors/permissions';

type Permissions = Parameters<typeof permissions.haveEditArticlePerm>[0];

export const feedPermissions = (granted: Permissions, isCreator?: boolean) => ({
  haveEditArticlePerm: permissions.haveEditArticlePerm(granted, isCreator),
  haveDeleteArticlePerm: permissions.haveDeleteArticlePerm(granted, isCreator),
  haveDestroyArticlePerm: permissions.haveDestroyArticlePerm(granted),
  haveWriteReviewPerm: permissions.haveWriteReviewPerm(granted),
  haveDeleteReviewPerm: permissions.haveDeleteReviewPerm(granted),
  haveDeleteCommentPerm: permissions.haveDeleteCommentPerm(granted),
  havePostArticleIntoGroupPerm: permissions.havePostArticleIntoGroupPerm(granted, isCreator),
  haveRecoverArticleVersionPerm: permissions.haveRecoverArticleVersionPerm(granted),
  haveViewArticleVersionPerm: permissions.haveViewArticleVersionPerm(granted),
});
