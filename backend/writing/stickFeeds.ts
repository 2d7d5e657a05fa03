import type {PinnedFeedRow} from '@/packages/common/contract/contentLists';
import type {Context, ReadContext} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {sortHighestFirst} from '../paging';
import {articlesIn} from './rankLists';
import {feedListRow} from './responses';

declare module '../database' {
  interface Tables {
    /** An article that was stuck to the top of a group at `createdAt`. */
    StickFeed: {group: string; feed: string; stickUser: string};
  }
}

/** The stuck articles that are still in the group, last stuck first. */
export function pinnedFeedRows(reader: ReadContext, group: Row<'Group'>): PinnedFeedRow[] {
  const {db} = reader;
  const rows = articlesIn(db, group).flatMap(({feed, status}) => {
    const stick = db.first('StickFeed', {feed: feed.objectId, group: group.objectId});
    return stick
      ? [{...feedListRow(reader, feed, status), stickTime: stick.createdAt, stickUserId: stick.stickUser}]
      : [];
  });
  return sortHighestFirst(rows, ({stickTime}) => stickTime);
}

/** Sticks an article of the group to the top. Repeating it changes nothing. */
export function pinFeed({db, requireMe}: Context, group: Row<'Group'>, feed: string) {
  if (!articlesIn(db, group).some(({status}) => status.content === feed)) fail(101);
  const row = {group: group.objectId, feed};
  if (!db.first('StickFeed', row)) db.create('StickFeed', {...row, stickUser: requireMe().objectId});
}
