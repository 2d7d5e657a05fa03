import type {Database, Row} from '../database';
import {escapeHtml} from '../escapeHtml';
import {feedsIn} from '../groups/placements';
import {feedLink, groupLink} from '../links';
import {notify} from '../notices/notices';
import {sortHighestFirst} from '../paging';
import {daysAgo, latest} from '../times';
import {isPublicOriginal, shownAuthor} from '../writing/access';
import {announcementOf} from '../writing/activities';
import {feedCounts} from '../writing/counts';
import {isEditorsContest} from './activities';

const WINNERS = 3;

/** Adds the best articles to the page of a contest that the editors held, and returns them. */
export function addWinners(db: Database, group: Row<'Group'>): Row<'Feed'>[] {
  const text = db.get('Article', announcementOf(db, group.objectId)?.article);
  if (!isEditorsContest(group) || !text) return [];
  const entries = feedsIn(db, group).filter(isPublicOriginal);
  const best = sortHighestFirst(entries, feed => feedCounts(db, feed).comprehensiveScore).slice(0, WINNERS);
  const named = best.map(feed => {
    const {nickname} = db.getOrThrow('_User', shownAuthor({db}, feed));
    return `《${escapeHtml(feed.title || feed.abstract)}》（${escapeHtml(nickname)}）`;
  });
  const result = named.length ? `${named.join('、')}入选。` : '这次没有作品入选。';
  db.update('Article', text.objectId, {content: `${text.content}<p>结果公示：${result}</p>`});
  return best;
}

/** Publishes the best articles of a contest, and notifies their authors. */
export function publishResults(db: Database, group: Row<'Group'>, since: string) {
  for (const feed of addWinners(db, group)) {
    const sentence = [groupLink(group), '公布了结果，你的文章', feedLink(feed), '入选了'];
    notify({db}, feed.creator, 'SYSTEM', sentence, {}, latest([daysAgo(0), since]));
  }
}
