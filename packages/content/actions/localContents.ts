import {List} from 'immutable';
import {Article, type ArticleFields} from '../model/records/feed/Article';
import {Feed, type FeedFields} from '../model/records/feed/Feed';
import {type AtUser, Review, type ReviewFields} from '../model/records/feed/Review';

type Text = Partial<Pick<ArticleFields, 'content' | 'abstract' | 'title' | 'cover' | 'wordCount' | 'tags'>>;
type FeedText = Partial<Pick<FeedFields, 'feedType' | 'abstract' | 'title' | 'cover' | 'wordCount' | 'tags'>>;
type FeedChoices = Partial<Pick<FeedFields, 'privacy' | 'category' | 'subCategory' | 'isGlobal' | 'ctrbTags'>>;
type ReviewText = Partial<Pick<ReviewFields, 'abstract' | 'ref'>> & {
  feedId?: string;
  reviewScore?: number;
  atUsers?: AtUser[];
};

const now = () => new Date().toISOString();

/** The text of a draft that is begun on this device. */
export const createArticle = (text: Text, ids: {articleId: string}): Article =>
  updateArticle(text, ids).set('createdAt', now());

/** The new text of a draft that was begun before. */
export const updateArticle = (
  {content, abstract, title, cover, wordCount, tags = []}: Text,
  {articleId: id}: {articleId: string},
): Article => new Article({id, content, abstract, title, cover, wordCount, tags, status: 'draft', updatedAt: now()});

/**
 * The record of a feed that is begun on this device. It has the author's choices, too: a private text that couldn't be
 * sent must not become public later.
 */
export function createFeed(
  given: FeedText & FeedChoices,
  {feedId: id, articleId: draftArticleId, creatorId}: {feedId: string; articleId: string; creatorId?: string},
): Feed {
  const {feedType, abstract, title, cover, wordCount, tags} = given;
  const {privacy, category, subCategory, isGlobal, ctrbTags} = given;
  return new Feed({
    id,
    feedType,
    abstract,
    title,
    cover,
    wordCount,
    tags,
    creatorId,
    draftArticleId,
    privacy,
    category,
    subCategory,
    isGlobal,
    ctrbTags,
    createdAt: now(),
    updatedAt: now(),
  });
}

/** The record of a review that is begun on this device. */
export const createReview = (
  {abstract, ref, feedId: parent, reviewScore: score, atUsers}: ReviewText,
  {reviewId: id, creatorId}: {reviewId: string; creatorId?: string},
): Review =>
  new Review({
    id,
    abstract,
    ref,
    creatorId,
    parent,
    score,
    atUsers: List(atUsers),
    createdAt: now(),
    updatedAt: now(),
  });
