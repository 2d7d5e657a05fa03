import type {BankCategoryTags, TagRow} from '@/packages/common/contract/feedLists';
import type {Database, Row} from '../database';
import {groupsOf} from '../groups/placing';
import {picture} from '../pictures';

/** The category that holds every plate. */
const ALL = 'all';
const NO_FILTER = '全部';

const platesOf = (db: Database) => db.find('Group', {subType: 'plate'});

/** The article library has a category for everything and one for each plate. */
export const libraryCategories = (db: Database) => [
  {type: ALL, name: '全部文章', coverImage: picture('cover', '文库')},
  ...platesOf(db).map(({objectId, name, coverImage = ''}) => ({type: objectId, name, coverImage})),
];

const TAG_ROW = '标签';
const tagRows = ({tags}: Row<'Group'>): TagRow[] => [{titleAlias: TAG_ROW, datas: [NO_FILTER, ...tags]}];

/** The category that a tag belongs to, with the filter that chooses it there. */
export function matchedTags(db: Database, tag: string) {
  const plate = platesOf(db).find(({tags}) => tags.includes(tag));
  return plate ? {category: plate.objectId, [TAG_ROW]: tag} : {};
}

export const libraryTags = (db: Database): BankCategoryTags[] => [
  {
    type: ALL,
    name: '全部文章',
    isPlate: false,
    datas: [
      {plateName: NO_FILTER, datas: []},
      ...platesOf(db).map(plate => ({plateName: plate.name, datas: tagRows(plate)})),
    ],
  },
  ...platesOf(db).map(plate => ({
    type: plate.objectId,
    name: plate.name,
    isPlate: true as const,
    datas: tagRows(plate),
  })),
];

/** Whether a feed belongs to a category and has the chosen tags. */
export function onShelf(
  db: Database,
  {objectId, tags}: Row<'Feed'>,
  category: string,
  {plate = NO_FILTER, ...chosen}: {[row: string]: string} = {},
): boolean {
  const groups = groupsOf(db, objectId);
  const inCategory = category === ALL || groups.some(group => group.objectId === category);
  const inPlate = plate === NO_FILTER || groups.some(group => group.subType === 'plate' && group.name === plate);
  return inCategory && inPlate && Object.values(chosen).every(tag => tag === NO_FILTER || tags.includes(tag));
}
