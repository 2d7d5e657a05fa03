import * as items from '@/app/cells/article/ArticleMenuItems';
import {Categories} from '@/app/constants/AppConfigTables';
import type {FeedDetailProps} from './feedDetailProps';

export type MenuItem = (typeof items)[keyof typeof items];

type Rule = [item: MenuItem, isOffered: unknown];

function noticeRules({isCreator, isSysAdmin, active}: Partial<FeedDetailProps>): Rule[] {
  const canManage = (isCreator || isSysAdmin) && active === 1;
  return [
    [items.MenuEditNotice, canManage],
    [items.MenuDeleteNotice, canManage],
    [items.MenuConfigurationManager, canManage],
    [items.MenuDestroyArticle, isSysAdmin && active === 2],
  ];
}

/** Which data are loaded. Menu items that depend on missing data aren't offered. */
interface Known {
  reviews: boolean;
  /** Whether `favFlag` is loaded. */
  favourites: boolean;
}

function articleRules(feed: Partial<FeedDetailProps>, known: Known): Rule[] {
  const {isCreator, isSysAdmin, privacy, active, favFlag} = feed;
  const isArticle = feed.feedType === 'article';
  const isNormal = active === 1;
  const isPublicArticle = isArticle && !privacy;
  const isForeign = !isCreator && !privacy;
  return [
    [
      items.CommentEditArticle,
      known.reviews && (feed.haveWriteReviewPerm || feed.isFeedRelaGroupEditor) && isArticle && isNormal && !isCreator,
    ],
    [items.MenuEditArticle, (isCreator || feed.haveEditArticlePerm) && isArticle && isNormal],
    [
      isArticle ? items.MenuDeleteArticle : items.MenuDeleteTopic,
      (isCreator || feed.haveDeleteArticlePerm) && isNormal,
    ],
    [items.MenuDestroyArticle, feed.haveDestroyArticlePerm && active === 2],
    [items.MenuSubmissionManager, (isCreator || feed.havePostArticleIntoGroupPerm) && isPublicArticle],
    [items.MenuContributionManager, (feed.hasGroupRecordPermission || isSysAdmin) && isPublicArticle],
    [items.MenuPublicPublish, isCreator && privacy && isNormal],
    [favFlag ? items.MenuCancelCollectionArticle : items.MenuCollectionArticle, known.favourites && isForeign],
    [items.MenuReportArticle, isForeign],
  ];
}

export function createMenus(feed: Partial<FeedDetailProps>, known: Known): (MenuItem & {isLastIndex?: boolean})[] {
  const rules = feed.category === Categories.NOTICE ? noticeRules(feed) : articleRules(feed, known);
  // a teacher must not share the private homework of a student
  const share: Rule = [items.MenuShareArticle, feed.isCreator || !feed.privacy];
  const offered = [...rules, share].filter(([, isOffered]) => isOffered).map(([item]) => item);
  return offered.map((item, index) => ({...item, isLastIndex: index === offered.length - 1}));
}
