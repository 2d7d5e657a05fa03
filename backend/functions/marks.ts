import {fail} from '../errors';
import {requireManager} from '../groups/members';
import {feedLink, groupLink, userLink} from '../links';
import {notifyOfGroupEvent} from '../notices/notices';
import {requireFeed} from '../writing/access';
import type {Handlers} from './handlers';

export const markFunctions = {
  wexaUpdateSocialStatusMetadata({statusId, score, markup, customMarkup}, context) {
    const {db} = context;
    const me = context.requireMe();
    const {group: groupId, metadata, content} = db.getOrThrow('Status', statusId);
    if (!groupId || !metadata) return fail(101);
    const group = requireManager(context, groupId);
    const feed = requireFeed(context, content);
    const isMarked = markup || customMarkup?.length;
    const {updatedAt: scoreTime} = db.update('StatusMetadata', metadata, {
      ...(score !== undefined && {score}),
      ...(markup !== undefined && {markup}),
      ...(customMarkup && {customMarkup}),
    });
    const where = [groupLink(group), '里的', feedLink(feed)];
    const to = {to: [feed.creator]};
    if (score !== undefined) {
      // use the database's time, not `Date.now()`: `scoreInGroup` compares it with the times of reviews, and the
      // database can set times slightly ahead of the clock
      db.update('StatusMetadata', metadata, {scoreTime});
      notifyOfGroupEvent(context, group, 'CONTRIBUTION_FEED_SCORED', [userLink(me), `打了${score}分：`, ...where], to);
    }
    if (isMarked)
      notifyOfGroupEvent(context, group, 'CONTRIBUTION_FEED_MARKED', [userLink(me), '标注了', ...where], to);
    return {};
  },
} satisfies Handlers;
