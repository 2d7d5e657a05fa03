import type {PublishingFunctions} from '@/packages/common/contract/publishing';
import type {Context} from '../context';
import type {Row, Tables} from '../database';
import {fail} from '../errors';
import {createGroup} from '../groups/create';
import {isManager} from '../groups/members';
import {isAllowed, requirePermission} from '../people/roles';
import {pick} from '../pick';
import {isPublic} from '../writing/access';
import {rawArticle, rawFeed, rawStatus} from '../writing/answers';
import {contribute, homeworkOwners} from '../writing/targets';
import {createText, dropDraft, keepDraftStatus, saveDraftText} from '../writing/texts';
import {announce} from '../writing/timeline';
import type {Handlers} from './handlers';
import {dropReviewDraft, reviewWritingFunctions} from './reviewWriting';

type Posted = PublishingFunctions['wexaPostFeed']['params'];
type Feed = Row<'Feed'>;

const SHARED = ['title', 'abstract', 'cover', 'tags'] as const;
type Start = 'articles' | 'homeworkOwners' | 'readCount' | 'active' | 'isGlobal' | 'privacy';
const EMPTY: Pick<Tables['Feed'], Start> = {
  articles: [],
  homeworkOwners: [],
  readCount: 0,
  active: 1,
  isGlobal: false,
  privacy: false,
};

/** The stored feed that is meant: one's own, or one that the caller may edit. A new feed comes with an id of the device. */
function heldFeed({db, me}: Context, feedId?: string): Feed | undefined {
  const feed = db.get('Feed', feedId);
  if (!feed) return undefined;
  if (feed.active === 0) fail(10002);
  return feed.creator === me?.objectId || isAllowed(db, me, 'EDIT_ARTICLE') ? feed : fail(403);
}

/** Activities and notices are for those who may call on others. */
function requireCategory({db, me}: Context, category: string, ctrbTags: string[]) {
  if (category === 'activityFeed') requirePermission(db, me, 'POST_ACTIVITY_ARTICLE');
  const managed = ctrbTags.every(tag => isManager(db, me, tag.split('_')[1]));
  if (category === 'noticeFeed' && !managed) requirePermission(db, me, 'POST_SITE_NOTIFY_ARTICLE');
}

/** An activity is born with its announcement, and changes with it. */
function activityOf(
  {db}: Context,
  {title, abstract, cover, subCategory}: Posted,
  feed: Feed | undefined,
  creator: string,
) {
  const fields = {name: title, desc: abstract, coverImage: cover};
  if (feed?.relatedActivity) return db.update('Group', feed.relatedActivity, fields).objectId;
  const activityType = subCategory === 'leaving_message' ? 'leaving_message' : 'activity_contributions';
  return createGroup(db, {...fields, activityType, creator, subType: 'activity', status: 'activated'}).objectId;
}

export const publishingFunctions: Handlers<PublishingFunctions> = {
  ...reviewWritingFunctions,

  wexaPostFeed(params, context) {
    const {db} = context;
    const me = context.requireMe();
    const {feedId, operType, content, wordCount, feedType, subCategory, isGlobal, ctrbTags, privacy = false} = params;
    const category = params.category || 'originalFeed';
    const held = heldFeed(context, feedId);
    if (!held && operType === 'update') fail(10002);
    requireCategory(context, category, ctrbTags);
    const creator = held?.creator ?? me.objectId;
    const text = createText(db, {...pick(params, SHARED), content, wordCount, creator});
    const wasPublic = Boolean(held && isPublic(held));
    const before = held?.ctrbTags ?? [];
    const fields = {
      ...pick(params, SHARED),
      article: text.objectId,
      articles: [...(held?.articles ?? []), text.objectId],
      category,
      subCategory,
      isGlobal,
      ctrbTags,
      homeworkOwners: [...new Set([...(held?.homeworkOwners ?? []), ...homeworkOwners(ctrbTags)])],
      privacy: wasPublic ? false : privacy,
      ...(category === 'activityFeed' && {relatedActivity: activityOf(context, params, held, creator)}),
      ...(!held?.article && {pubTime: text.createdAt}),
    };
    if (held) dropDraft(db, held);
    const feed = held
      ? db.update('Feed', held.objectId, fields)
      : db.create('Feed', {...EMPTY, ...fields, feedType, creator, pubTime: text.createdAt});
    contribute(db, feed, before);
    return {
      feed: rawFeed(context, feed),
      article: rawArticle(context, text.objectId),
      ...(!wasPublic && announce(context, feed)),
    };
  },

  wexaPostFeedDraft(params, context) {
    const {db} = context;
    const creator = context.requireMe().objectId;
    const {feedId, content, wordCount, feedType, ctrbTags} = params;
    const held = heldFeed(context, feedId);
    const shared = pick(params, SHARED);
    const category = params.category || 'originalFeed';
    const text = saveDraftText(db, held?.draft, {...shared, content, wordCount, creator});
    const draft = text.objectId;
    const unpublished = {...shared, ctrbTags, category, draft};
    const feed = held
      ? db.update('Feed', held.objectId, held.article ? {draft} : unpublished)
      : db.create('Feed', {...EMPTY, ...unpublished, feedType, creator, pubTime: text.createdAt});
    return {
      feed: rawFeed(context, feed),
      article: rawArticle(context, draft),
      status: rawStatus(context, keepDraftStatus(context, feed.objectId, creator)),
    };
  },

  wexaDeleteDraft({parentId, parentType}, {db, requireMe}) {
    const creator = requireMe().objectId;
    if (parentType === 'review') {
      const review = db.first('Review', {parent: parentId, creator});
      if (review) dropReviewDraft(db, review);
      return {};
    }
    const feed = db.need('Feed', parentId);
    if (feed.creator !== creator) fail(403);
    dropDraft(db, feed);
    if (!feed.article) db.remove('Feed', parentId);
    return {};
  },
};
