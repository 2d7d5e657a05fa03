import type {Database} from '../database';
import {idFromName} from '../ids';
import {feedId} from './articles';

const HOUR = 3600000;
/** Articles with two earlier versions: one without the last paragraph, and one with a helper's remark in its place. */
const CHANGED: [title: string, helper: string, word: string][] = [
  ['外婆的秤', '裴远山', '（结尾请再想一想。）'],
  ['批改四十五本作文的晚上', '叶知微', '（这里停得有点急，最后一本后来怎么样了？）'],
];

export function seedArticleVersions(db: Database) {
  for (const [title, helper, word] of CHANGED) {
    const feed = db.getOrThrow('Feed', feedId(title));
    const {objectId: _, createdAt, ...now} = db.getOrThrow('Article', feed.article!);
    const version = (creator: string, end: string, hoursBefore: number) =>
      db.create('Article', {
        ...now,
        creator,
        content: now.content.replace(/<p>[^<]*<\/p>$/, end),
        createdAt: new Date(Date.parse(createdAt) - hoursBefore * HOUR).toISOString(),
      }).objectId;
    const articles = [version(feed.creator, '', 2), version(idFromName(helper), `<p>${word}</p>`, 1), ...feed.articles];
    db.update('Feed', feed.objectId, {articles});
  }
}
