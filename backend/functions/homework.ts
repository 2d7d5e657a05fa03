import {REFUSALS} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Row, Tables} from '../database';
import {fail} from '../errors';
import {handIn, mayHandIn} from '../groups/homework';
import {needGroup} from '../groups/members';
import {offer} from '../notices/contributions';
import {distinct} from '../paging';
import {isAuthor, isPublic, needFeed} from '../writing/access';
import {rawStatus} from '../writing/answers';
import {leadTo} from '../writing/targets';
import type {Handlers} from './handlers';

/** A published text of the caller's own, and a class that he belongs to. */
function handingIn(context: Context, feedId: string, groupId: string): {feed: Row<'Feed'>; group: Row<'Group'>} {
  const {db} = context;
  const me = context.requireMe();
  const feed = needFeed(context, feedId);
  const group = needGroup(db, groupId);
  return mayHandIn(db, me, group) && isAuthor(context, feed) && feed.article ? {feed, group} : fail(403);
}

/** Notes on a feed where it was handed in: those who run the class may read it from then on. */
const noted = (feed: Row<'Feed'>, groupId: string, tag: string): Partial<Tables['Feed']> => ({
  homeworkOwners: distinct([...feed.homeworkOwners, groupId]),
  ctrbTags: distinct([...feed.ctrbTags, tag]),
});

export const homeworkFunctions = {
  wexaSubmitHomeworkToClassSite({feedId, groupId}, context) {
    const {db} = context;
    const {feed, group} = handingIn(context, feedId, groupId);
    const changed = db.update('Feed', feedId, {
      ...noted(feed, groupId, `classSite_${groupId}_1_${group.name}`),
      subCategory: 'homework',
      ...(feed.privacy && {pubTime: new Date().toISOString()}),
    });
    if (isPublic(changed)) offer(db, changed, context.requireMe(), group, !leadTo(feed.ctrbTags, groupId));
    return {status: rawStatus(context, handIn(db, changed, group))};
  },

  wexaSubmitHomeworkToCorpus({feedId, groupId, corpus: {corpusId}}, context) {
    const {db} = context;
    const {feed, group} = handingIn(context, feedId, groupId);
    const corpus = db.get('Corpus', corpusId);
    if (!corpus?.active || corpus.group !== groupId) return fail(REFUSALS.corpusGone, '该文集不存在或已被删除');
    const tag = `corpus:homework_${corpusId}:${groupId}_1_${corpus.name}`;
    const changed = db.update('Feed', feedId, noted(feed, groupId, tag));
    return {status: rawStatus(context, handIn(db, changed, group, corpus.inbox))};
  },
} satisfies Handlers;
