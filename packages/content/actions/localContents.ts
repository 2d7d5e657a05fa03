import {Article, type ArticleFields} from '../model/records/feed/Article';
import {Feed, type FeedFields} from '../model/records/feed/Feed';
import {Review, type ReviewFields} from '../model/records/feed/Review';

type Text = Partial<Pick<ArticleFields, 'content' | 'abstract' | 'title' | 'cover' | 'wordCount' | 'tags'>>;
type FeedText = Partial<Pick<FeedFields, 'feedType' | 'abstract' | 'title' | 'cover' | 'wordCount' | 'tags'>>;
type ReviewText = Partial<Pick<ReviewFields, 'abstract' | 'ref'>> & {feedId?: string};

const now = () => new Date().toISOString();

/** The text of a draft that is made on this device. */
export const createArticle = (text: Text, ids: {articleId: string}): Article =>
  updateArticle(text, ids).set('createdAt', now());

export const updateArticle = (
  {content, abstract, title, cover, wordCount, tags = []}: Text,
  {articleId: id}: {articleId: string},
): Article => new Article({id, content, abstract, title, cover, wordCount, tags, status: 'draft', updatedAt: now()});

export const createFeed = (
  {feedType, abstract, title, cover, wordCount, tags}: FeedText,
  {feedId: id, articleId: draftArticleId, creatorId}: {feedId: string; articleId: string; creatorId?: string},
): Feed =>
  new Feed({
    ...{id, feedType, abstract, title, cover, wordCount, tags, creatorId, draftArticleId},
    createdAt: now(),
    updatedAt: now(),
  });

export const createReview = (
  {abstract, ref, feedId: parent}: ReviewText,
  {reviewId: id, creatorId}: {reviewId: string; creatorId?: string},
): Review => new Review({id, abstract, ref, creatorId, parent, createdAt: now(), updatedAt: now()});
