import type {Database, Row} from '../database';
import {place} from '../groups/placements';
import {idFromName} from '../ids';
import {coverUrlFor, pictureUrl} from '../pictures';
import {daysAgo} from '../times';
import {postTimelineEntry} from '../writing/timeline';
import {ACTIVITIES} from './groupData';
import {groupId} from './groups';
import {BOOK_NOTES} from './texts/books';
import {ESSAYS} from './texts/essays';
import {LETTERS} from './texts/letters';
import {SCIENCE} from './texts/science';
import {STORIES} from './texts/stories';
import {TEACHERS_ARTICLES} from './texts/teachers';
import type {Writing} from './texts/writing';
import {MOST_FORWARDED} from './timelineData';

/** How many days ago the article `MOST_FORWARDED` was published. */
const FORWARDED_DAYS_AGO = 24;

export const ARTICLES_BY_PLATE: Record<string, Writing[]> = {
  成长习作: ESSAYS,
  故事工坊: STORIES,
  科学手记: SCIENCE,
  诗与书信: LETTERS,
  书页之间: BOOK_NOTES,
  教师随笔: TEACHERS_ARTICLES,
};

const EXCERPT = 100;

/** The id of an article, made from its title. For an article without a title, `title` is its text, see `nameOf`. */
export const feedId = (title: string) => idFromName(`feed:${title}`);

export const nameOf = ({name, title, text}: Writing) => name ?? (title || text);

/** Takes an article of each plate in turn, so that every plate has new ones. */
function inTurns(): {plate: string; writing: Writing}[] {
  const plates = Object.entries(ARTICLES_BY_PLATE);
  const most = Math.max(...plates.map(([, writings]) => writings.length));
  return Array.from({length: most}, (_, turn) =>
    plates.flatMap(([plate, writings]) => (writings[turn] ? [{plate, writing: writings[turn]}] : [])),
  ).flat();
}

export function seedArticles(db: Database) {
  // the newer the articles, the less time between them
  const written = inTurns().map((one, index) => ({...one, days: 0.12 + index * 0.28 + index ** 2 * 0.006}));
  // publish the oldest article first, so that the rows are stored in the order of their times
  for (const {plate, writing, days} of written.reverse()) {
    publish(db, writing, plate, writing.title === MOST_FORWARDED ? FORWARDED_DAYS_AGO : days, days);
  }
  for (const {name, owner, announcement} of ACTIVITIES) {
    const writing = {title: `征稿：${name}`, by: owner, text: announcement, tags: []};
    const {objectId} = publish(db, writing, undefined, 12);
    db.update('Feed', objectId, {
      category: 'activityFeed',
      subCategory: 'activity_contributions',
      relatedActivity: groupId(name),
    });
  }
}

/** Creates an article that was published `days` days ago, and placed in its groups `placedDays` days ago. */
export const publish = (db: Database, writing: Writing, plate: string | undefined, days: number, placedDays = days) =>
  publishAt(db, writing, plate, daysAgo(days), daysAgo(placedDays));

export function publishAt(
  db: Database,
  writing: Writing,
  plate: string | undefined,
  createdAt: string,
  placedAt = createdAt,
): Row<'Feed'> {
  const {title, by, text, tags, groups = [], kind, motif} = writing;
  const name = nameOf(writing);
  const creator = idFromName(by);
  const cover = writing.cover === false ? '' : motif ? pictureUrl(motif, name) : coverUrlFor(name, text, tags);
  const plain = text.replace(/^!\[.*\]$/gm, '').replace(/\[([^\]]*)\]\([^)]*\)/g, '$1');
  const shared = {title, cover, abstract: excerptOf(plain), tags, creator, createdAt};
  const article = db.create('Article', {
    ...shared,
    objectId: idFromName(`article:${name}`),
    content: htmlOf(text),
    wordCount: plain.replace(/\s/g, '').length,
    atUsers: [],
    active: 1,
  });
  const isOpen = kind !== 'private' && kind !== 'removed';
  const places = isOpen ? [...(plate && kind !== 'reprint' ? [plate] : []), ...groups] : [];
  const holders = places.map(place => db.getOrThrow('Group', groupId(place)));
  const feed = db.create('Feed', {
    ...shared,
    objectId: feedId(name),
    feedType: kind === 'sentence' ? 'sentence' : 'article',
    article: article.objectId,
    articles: [article.objectId],
    category: kind === 'reprint' ? 'reprintFeed' : kind === 'notice' ? 'noticeFeed' : 'originalFeed',
    ctrbTags: holders.map(({subType, objectId, name}) => `${subType}_${objectId}_1_${name}`),
    privacy: kind === 'private',
    isGlobal: false,
    anonymousFlag: kind === 'anonymous',
    active: kind === 'removed' ? 0 : kind === 'emptied' ? 2 : 1,
    homeworkOwners: [],
    pubTime: createdAt,
    readCount: kind === 'private' ? madeUpCount(name, 1, 5) : madeUpCount(name, 12, 400),
  });
  if (!isOpen) return feed;
  const campus = db.get('Group', db.first('UserDetail', {userId: creator})?.campus);
  for (const group of campus && kind !== 'anonymous' ? [...holders, campus] : holders) {
    place(db, feed, group, creator, {createdAt: placedAt});
  }
  if (kind !== 'anonymous') postTimelineEntry(db, 'postFeed', feed.objectId, creator, {createdAt});
  return feed;
}

/** A made-up number, such as an article's count of readers. The same `name` always gets the same number. */
export const madeUpCount = (name: string, least: number, most: number) =>
  least + (Number.parseInt(feedId(name).slice(0, 4), 16) % (most - least));

/**
 * Returns the beginning of a text in one line, like the `abstract` that clients send with an article. Line breaks
 * become spaces, but not after Chinese punctuation.
 */
function excerptOf(text: string): string {
  const line = text.replace(/\s+/g, ' ').replace(/(?<=[，。；：！？…—”）]) /g, '');
  return line.length >= EXCERPT ? `${line.slice(0, EXCERPT)}...` : line;
}

const PICTURE = /^!\[(.*)\]$/;
const LINK = /\[([^\]]*)\]\(([^)]*)\)/g;

/** Converts the text of a `Writing` to the HTML that the editor would store. */
const htmlOf = (text: string) =>
  text
    .split('\n')
    .map(line => {
      const [, name] = line.match(PICTURE) ?? [];
      return `<p>${name ? `<img src="${coverUrlFor(name)}">` : line.replace(LINK, link)}</p>`;
    })
    .join('');

const link = (_: string, words: string, target: string) =>
  `<a href="${target.startsWith('http') ? target : `appwexa://feed/${feedId(target)}`}">${words}</a>`;
