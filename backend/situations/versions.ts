import type {Database} from '../database';
import {idOf} from '../ids';
import {feedId} from './articles';

const HOUR = 3600000;
const MUCH_CHANGED = '外婆的秤';
const HELPER = '裴远山';

/** An article that its author published and a teacher corrected before she took it up again. */
export function versions(db: Database) {
  const feed = db.need('Feed', feedId(MUCH_CHANGED));
  const {objectId: _, createdAt, ...now} = db.need('Article', feed.article!);
  const version = (creator: string, change: (content: string) => string, hoursBefore: number) =>
    db.create('Article', {
      ...now,
      creator,
      content: change(now.content),
      createdAt: new Date(Date.parse(createdAt) - hoursBefore * HOUR).toISOString(),
    }).objectId;
  const first = version(feed.creator, content => content.replace(/<p>[^<]*<\/p>$/, ''), 2);
  const second = version(idOf(HELPER), content => content.replace(/<p>[^<]*<\/p>$/, '<p>（结尾请再想一想。）</p>'), 1);
  db.update('Feed', feed.objectId, {articles: [first, second, ...feed.articles]});
}
