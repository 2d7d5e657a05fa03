import type {Database} from '../database';
import {idOf} from '../ids';
import {feedId, publish} from './articles';

const HOUR = 3600000;
const MUCH_CHANGED = '外婆的秤';
const HELPER = '裴远山';

const STARS = `点评的时候，可以给文章一到五颗星。
一颗星：写下来了，这已经比没有写多出很多。
两颗星：有一句话，读的人会停下来看第二遍。
三颗星：事情说清楚了，心情也说清楚了。
四颗星：想推荐给同桌。
五颗星：过了一个星期，还会想起它。
星星是给文章的，不是给人的。先说一处喜欢的地方，再说一处可以改的地方。`;

/** An article that its author published and a teacher corrected before she took it up again. */
function earlierVersions(db: Database) {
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

export function versions(db: Database) {
  earlierVersions(db);
  publish(
    db,
    {title: '评星说明', by: '站长老周', text: STARS, tags: [], kind: 'reprint', cover: false},
    undefined,
    600,
  );
}
