import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Row, Tables} from '../database';
import {fail} from '../errors';
import {handIn, mayHandIn} from '../groups/homework';
import {requireGroup} from '../groups/members';
import {placeOrRequest} from '../notices/contributions';
import {distinct} from '../paging';
import {isAuthor, isPublic, requireFeed} from '../writing/access';
import {rawStatus} from '../writing/responses';
import {hasTarget} from '../writing/targets';
import type {Handlers} from './handlers';

/** Returns the caller's own published article and a class to which he belongs; refuses anything else. */
function requireMayHandIn(context: Context, feedId: string, groupId: string): {feed: Row<'Feed'>; group: Row<'Group'>} {
  const {db} = context;
  const me = context.requireMe();
  const feed = requireFeed(context, feedId);
  const group = requireGroup(db, groupId);
  return mayHandIn(db, me, group) && isAuthor(context, feed) && feed.article ? {feed, group} : fail(403);
}

/** The changes to an article that was handed in. They also allow the class's managers to read it. */
const withHomework = (feed: Row<'Feed'>, groupId: string, tag: string): Partial<Tables['Feed']> => ({
  homeworkOwners: distinct([...feed.homeworkOwners, groupId]),
  ctrbTags: distinct([...feed.ctrbTags, tag]),
});

export const homeworkFunctions = {
  wexaSubmitHomeworkToClassSite({feedId, groupId}, context) {
    const {db} = context;
    const {feed, group} = requireMayHandIn(context, feedId, groupId);
    const changed = db.update('Feed', feedId, {
      ...withHomework(feed, groupId, `classSite_${groupId}_1_${group.name}`),
      subCategory: 'homework',
      ...(feed.privacy && {pubTime: new Date().toISOString()}),
    });
    if (isPublic(changed)) placeOrRequest(db, changed, context.requireMe(), group, !hasTarget(feed.ctrbTags, groupId));
    return {status: rawStatus(context, handIn(db, changed, group))};
  },

  wexaSubmitHomeworkToCorpus({feedId, groupId, corpus: {corpusId}}, context) {
    const {db} = context;
    const {feed, group} = requireMayHandIn(context, feedId, groupId);
    const corpus = db.get('Corpus', corpusId);
    if (!corpus?.active || corpus.group !== groupId) return fail(ERROR_CODES.corpusGone, '该文集不存在或已被删除');
    const tag = `corpus:homework_${corpusId}:${groupId}_1_${corpus.name}`;
    const changed = db.update('Feed', feedId, withHomework(feed, groupId, tag));
    return {status: rawStatus(context, handIn(db, changed, group, corpus.inbox))};
  },
} satisfies Handlers;
