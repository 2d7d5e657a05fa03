import {type BankCategoryTags, NO_FILTER, type TagRow} from '@/packages/common/contract/feedLists';
import type {Database, Row} from '../database';
import {groupsOf} from '../groups/placing';
import {coverFor} from '../pictures';
import {isPublicOriginal} from './access';

/** The category that holds every plate. */
const ALL = 'all';

/** Reprints don't stand in the library. */
const platesOf = (db: Database) => db.find('Group', {subType: 'plate'}).filter(({isForReprints}) => !isForReprints);

/**
 * The article library has a category for everything and one for each plate. The last two hold no articles: they lead to
 * the courses and to the membership.
 */
export const libraryCategories = (db: Database) => [
  {type: ALL, name: '全部文章', coverImage: coverFor('文库')},
  ...platesOf(db).map(({objectId, name, coverImage = ''}) => ({type: objectId, name, coverImage})),
  {type: 'WEXA_MINI_APP', name: '写作课程', coverImage: coverFor('写作课程')},
  {type: 'WEXA_VIP_WEB', name: '会员中心', coverImage: coverFor('会员中心')},
];

const TAG_ROW = '标签';
const tagRows = ({tags}: Row<'Group'>): TagRow[] => [{titleAlias: TAG_ROW, datas: [NO_FILTER, ...tags]}];

const LONG = 400;
const [SHORT_TEXT, LONG_TEXT] = ['短篇', '长篇'];
const lengthRow: TagRow = {titleAlias: '篇幅', datas: [NO_FILTER, SHORT_TEXT, LONG_TEXT]};

/** What an article can be chosen by: its tags and its length. */
const labelsOf = (db: Database, {tags, article}: Row<'Feed'>) => [
  ...tags,
  (db.get('Article', article)?.wordCount ?? 0) < LONG ? SHORT_TEXT : LONG_TEXT,
];

/** Under a tag: the topics that articles have beside it, if there are any, and the length. */
function dependentRows(db: Database, {tags}: Row<'Group'>): {[tag: string]: TagRow[]} {
  // articles are also tagged with their plate, their kind and their occasion
  const topics = platesOf(db).flatMap(plate => plate.tags);
  const beside = tags.flatMap(tag => {
    const others = db
      .find('Feed', feed => isPublicOriginal(feed) && feed.tags.includes(tag))
      .flatMap(feed => feed.tags);
    const datas = [...new Set(others)].filter(other => other !== tag && topics.includes(other));
    return datas.length ? [[tag, [{titleAlias: '题材', datas: [NO_FILTER, ...datas]}, lengthRow]]] : [];
  });
  return {...Object.fromEntries(beside), other: [lengthRow]};
}

/** The category that a tag belongs to, with the filter that chooses it there. Columns have the name of their plate, too. */
export function matchedTags(db: Database, tag: string) {
  const plates = platesOf(db);
  const named = plates.find(({name}) => name === tag);
  const plate = named ?? plates.find(({tags}) => tags.includes(tag));
  return plate ? {category: plate.objectId, [TAG_ROW]: named ? NO_FILTER : tag} : {};
}

export const libraryTags = (db: Database): BankCategoryTags[] => [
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
    subDatas: dependentRows(db, plate),
  })),
];

/** Whether a feed belongs to a category and has the chosen tags. */
export function onShelf(
  db: Database,
  feed: Row<'Feed'>,
  category: string,
  {plate = NO_FILTER, ...chosen}: {[row: string]: string} = {},
): boolean {
  const groups = groupsOf(db, feed.objectId);
  const labels = labelsOf(db, feed);
  const inCategory = category === ALL || groups.some(group => group.objectId === category);
  const inPlate = plate === NO_FILTER || groups.some(group => group.subType === 'plate' && group.name === plate);
  return inCategory && inPlate && Object.values(chosen).every(tag => tag === NO_FILTER || labels.includes(tag));
}
