import type {PublishingFunctions} from '@/packages/common/contract/publishing';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Row, Tables} from '../database';
import {fail} from '../errors';
import {createGroup} from '../groups/create';
import {isManager} from '../groups/members';
import {requireContestsRunning, requireHomeworkAllowed, updatePlacements} from '../notices/contributions';
import {announceGlobalNotice} from '../notices/notices';
import {isAllowed, requirePermission} from '../people/roles';
import {pick} from '../pick';
import {canSee, isAuthor, isPublic, requireNotRemovedByOthers, resolveIsGlobal} from '../writing/access';
import {resumeActivity} from '../writing/activities';
import {rawArticle, rawFeed, rawStatus} from '../writing/responses';
import {homeworkOwners} from '../writing/targets';
import {createText, dropDraft, saveDraft} from '../writing/texts';
import {announcePublication} from '../writing/timeline';
import type {Handlers} from './handlers';
import {dropReviewDraft} from './reviewWriting';

type Posted = PublishingFunctions['wexaPostFeed']['params'];
type Feed = Row<'Feed'>;

const SHARED = ['title', 'abstract', 'cover', 'tags'] as const;
type InitialField = 'articles' | 'homeworkOwners' | 'readCount' | 'active' | 'isGlobal' | 'privacy';
const NEW_FEED: Pick<Tables['Feed'], InitialField> = {
  articles: [],
  homeworkOwners: [],
  readCount: 0,
  active: 1,
  isGlobal: false,
  privacy: false,
};

/**
 * Returns the stored article that the request changes; refuses callers who may not edit it. Returns undefined for a new
 * article, whose `feedId` was created on the device or belongs to a deleted article.
 */
function existingFeed(context: Context, {feedId, operType}: Pick<Posted, 'feedId' | 'operType'>): Feed | undefined {
  const {db, me} = context;
  const feed = db.get('Feed', feedId);
  if (!feed || feed.active === 0) return operType === 'update' ? fail(ERROR_CODES.feedDeleted) : undefined;
  const mayEdit = isAuthor(context, feed) || (canSee(context, feed) && isAllowed(db, me, 'EDIT_ARTICLE'));
  return mayEdit ? feed : fail(403);
}

/** Only some users may publish activities and notices. */
function requireCategory(context: Context, category: string, ctrbTags: string[], existing: Feed | undefined) {
  const {db, me} = context;
  if (category === 'activityFeed') requirePermission(context, 'POST_ACTIVITY_ARTICLE');
  if (category !== 'noticeFeed') return;
  if (existing?.article) {
    // the groups of a published article have accepted it as an article, not as a notice
    if (existing.category !== category) requirePermission(context, 'CHANGE_ARTICLE_TYPE');
    return;
  }
  const isOwnNotice = ctrbTags.length > 0 && ctrbTags.every(tag => isManager(db, me, tag.split('_')[1]));
  if (!isOwnNotice) requirePermission(context, 'POST_SITE_NOTIFY_ARTICLE');
}

/** Publishing an announcement creates its activity; publishing it again updates the activity. */
function saveActivity(
  {db}: Context,
  {title, abstract, cover, subCategory}: Posted,
  feed: Feed | undefined,
  creator: string,
) {
  const fields = {name: title, desc: abstract, coverImage: cover};
  if (feed?.relatedActivity) {
    resumeActivity(db, feed.relatedActivity);
    // the banner was made from the old cover: remove it if the cover changes
    const isNewCover = cover !== feed.cover;
    return db.update('Group', feed.relatedActivity, {...fields, ...(isNewCover && {bannerImg: ''})}).objectId;
  }
  const activityType = subCategory === 'leaving_message' ? 'leaving_message' : 'activity_contributions';
  return createGroup(db, {...fields, activityType, creator, subType: 'activity', status: 'activated'}).objectId;
}

export const publishingFunctions = {
  wexaPostFeed(params, context) {
    const {db} = context;
    const me = context.requireMe();
    const {content, wordCount, feedType, subCategory, ctrbTags} = params;
    const category = params.category || 'originalFeed';
    const existing = existingFeed(context, params);
    if (existing) requireNotRemovedByOthers(context, existing);
    requireCategory(context, category, ctrbTags, existing);
    const creator = existing?.creator ?? me.objectId;
    requireHomeworkAllowed(db, db.getOrThrow('_User', creator), ctrbTags, existing);
    const wasPublic = Boolean(existing && isPublic(existing));
    const before = existing?.ctrbTags ?? [];
    // only the author makes an article public, not an editor who helps with it
    const wanted = creator === me.objectId ? params.privacy : undefined;
    const privacy = wanted ?? existing?.privacy ?? false;
    if (!privacy) requireContestsRunning(db, db.getOrThrow('_User', creator), ctrbTags, existing);
    const text = createText(db, {...pick(params, SHARED), content, wordCount, creator: me.objectId});
    const fields = {
      ...pick(params, SHARED),
      article: text.objectId,
      articles: [...(existing?.articles ?? []), text.objectId],
      category,
      // restores an article whose text was deleted
      active: 1 as const,
      subCategory,
      isGlobal: resolveIsGlobal(context, params.isGlobal, existing),
      ctrbTags,
      homeworkOwners: [...new Set([...(existing?.homeworkOwners ?? []), ...homeworkOwners(ctrbTags)])],
      privacy: wasPublic ? false : privacy,
      ...(category === 'activityFeed' && {relatedActivity: saveActivity(context, params, existing, creator)}),
      ...(!existing?.article && {pubTime: text.createdAt}),
    };
    if (existing) dropDraft(db, existing.objectId, me.objectId);
    const feed = existing
      ? db.update('Feed', existing.objectId, fields)
      : db.create('Feed', {...NEW_FEED, ...fields, feedType, creator, pubTime: text.createdAt});
    updatePlacements(db, feed, before);
    announceGlobalNotice(db, feed, existing);
    return {
      feed: rawFeed(context, feed),
      article: rawArticle(context, text.objectId),
      ...(!wasPublic && announcePublication(context, feed)),
    };
  },

  wexaPostFeedDraft(params, context) {
    const {db} = context;
    const creator = context.requireMe().objectId;
    const {content, wordCount, feedType, ctrbTags} = params;
    const existing = existingFeed(context, params);
    const shared = pick(params, SHARED);
    const category = params.category || 'originalFeed';
    const unpublished = {...shared, ctrbTags, category};
    const feed = existing
      ? db.update('Feed', existing.objectId, existing.article ? {} : unpublished)
      : db.create('Feed', {...NEW_FEED, ...unpublished, feedType, creator, pubTime: new Date().toISOString()});
    const {text, status} = saveDraft(db, feed.objectId, {...shared, content, wordCount, creator});
    return {
      feed: rawFeed(context, feed),
      article: rawArticle(context, text.objectId),
      status: rawStatus(context, status),
    };
  },

  wexaDeleteDraft({parentId, parentType}, {db, requireMe}) {
    const creator = requireMe().objectId;
    if (parentType === 'review') {
      const review = db.first('Review', {parent: parentId, creator});
      if (review) dropReviewDraft(db, review);
      return {};
    }
    dropDraft(db, parentId, creator);
    // the article is missing if its draft was never sent to the backend
    const feed = db.get('Feed', parentId);
    if (feed?.creator === creator && !feed.article) db.remove('Feed', parentId);
    return {};
  },
} satisfies Handlers;
