import {type BankCategoryTags, NO_FILTER, type TagRow} from '@/packages/common/contract/feedLists';
import type {Database, Row} from '../database';
import {groupsOfFeed} from '../groups/placements';
import {coverUrlFor} from '../pictures';
import {isPublicOriginal} from './access';

const ALL = 'all';

/** The plates in the library. The plate for reprints isn't among them. */
const platesOf = (db: Database) => db.find('Group', {subType: 'plate'}).filter(({isForReprints}) => !isForReprints);

/**
 * The categories of the library: one for all articles and one for each plate. The last two contain no articles, but
 * open the courses and the membership page.
 */
export const libraryCategories = (db: Database) => [
  {type: ALL, name: '全部文章', coverImage: coverUrlFor('文库')},
  ...platesOf(db).map(({objectId, name, coverImage = ''}) => ({type: objectId, name, coverImage})),
  {type: 'WEXA_MINI_APP', name: '写作课程', coverImage: coverUrlFor('写作课程')},
  {type: 'WEXA_VIP_WEB', name: '会员中心', coverImage: coverUrlFor('会员中心')},
];

const TAG_ROW = '标签';
const tagRows = ({tags}: Row<'Group'>): TagRow[] => [{titleAlias: TAG_ROW, datas: [NO_FILTER, ...tags]}];

const LONG = 400;
const [SHORT_TEXT, LONG_TEXT] = ['短篇', '长篇'];
const lengthRow: TagRow = {titleAlias: '篇幅', datas: [NO_FILTER, SHORT_TEXT, LONG_TEXT]};

/** The values by which an article can be filtered: its tags and its length. */
const labelsOf = (db: Database, {tags, article}: Row<'Feed'>) => [
  ...tags,
  (db.get('Article', article)?.wordCount ?? 0) < LONG ? SHORT_TEXT : LONG_TEXT,
];

/** The further filters for each tag of a plate: the other topics of articles with this tag, if any, and the length. */
function filtersByTag(db: Database, {tags}: Row<'Group'>): {[tag: string]: TagRow[]} {
  // only the plates' own tags are topics: an article's other tags name its plate, its kind or its occasion
  const topics = platesOf(db).flatMap(plate => plate.tags);
  const topicFilters = tags.flatMap(tag => {
    const others = db
      .find('Feed', feed => isPublicOriginal(feed) && feed.tags.includes(tag))
      .flatMap(feed => feed.tags);
    const datas = [...new Set(others)].filter(other => other !== tag && topics.includes(other));
    return datas.length ? [[tag, [{titleAlias: '题材', datas: [NO_FILTER, ...datas]}, lengthRow]]] : [];
  });
  return {...Object.fromEntries(topicFilters), other: [lengthRow]};
}

/**
 * Returns the category that contains a tag, and the filter that selects the tag in this category. The tag can also be
 * the name of a plate, which selects all articles of the plate.
 */
export function libraryFilterOfTag(db: Database, tag: string) {
  const plates = platesOf(db);
  const named = plates.find(({name}) => name === tag);
  const plate = named ?? plates.find(({tags}) => tags.includes(tag));
  return plate ? {category: plate.objectId, [TAG_ROW]: named ? NO_FILTER : tag} : {};
}

export const libraryFilters = (db: Database): BankCategoryTags[] => [
  {
    type: ALL,
    name: '全部文章',
    isPlate: false,
    datas: [
      {plateName: NO_FILTER, datas: []},
      ...platesOf(db).map(plate => ({plateName: plate.name, datas: [...tagRows(plate), lengthRow]})),
    ],
  },
  ...platesOf(db).map(plate => ({
    type: plate.objectId,
    name: plate.name,
    isPlate: true as const,
    datas: tagRows(plate),
    subDatas: filtersByTag(db, plate),
  })),
];

/** Whether an article belongs to a category and has the selected tags. */
export function matchesFilters(
  db: Database,
  feed: Row<'Feed'>,
  category: string,
  {plate = NO_FILTER, ...chosen}: {[row: string]: string} = {},
): boolean {
  const groups = groupsOfFeed(db, feed.objectId);
  const labels = labelsOf(db, feed);
  const inCategory = category === ALL || groups.some(group => group.objectId === category);
  const inPlate = plate === NO_FILTER || groups.some(group => group.subType === 'plate' && group.name === plate);
  return inCategory && inPlate && Object.values(chosen).every(tag => tag === NO_FILTER || labels.includes(tag));
}
