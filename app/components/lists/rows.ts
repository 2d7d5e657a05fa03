import {ListViewLocations, SpecialListCellTypes} from '@/app/constants/listLocations';
import {plain} from '@/packages/common/plain';

export type Row = Record<string, any>;

/** Rows that a screen puts among those of its list. */
export interface SpecialDatas {
  recommend?: {position: number; item: Row}[];
}

export const NORMAL = 'NORMAL';

const {ARTICLE_LIST_CELL, HORIZONTAL_LIST_CELL} = SpecialListCellTypes;
const {HOT_SPECIAL_COLUMN, LATEST_SPECIAL_COLUMN, RECOMMEND_SPECIAL_COLUMN} = SpecialListCellTypes;

/** The type of a row chooses its cell; rows of other types are drawn by the cell of the list's location. */
const ListRowTypes: Record<string, string> = {
  RANK_ARTICLE: ARTICLE_LIST_CELL,
  SPECIAL_COLUMN_ARTICLE: ARTICLE_LIST_CELL,
  REC_MULTI_ARTICLE: HORIZONTAL_LIST_CELL,
  RANK_USER: HORIZONTAL_LIST_CELL,
  REC_MULTI_TOPIC: HORIZONTAL_LIST_CELL,
  GROUP_REC_GROUPS: HORIZONTAL_LIST_CELL,
  HOT_SPECIAL_COLUMN,
  LATEST_SPECIAL_COLUMN,
  RECOMMEND_SPECIAL_COLUMN,
  // nothing is drawn for these
  REC_PAGER: 'REC_PAGER',
  REC_TAG: 'REC_TAG',
  reprint: 'reprint',
  REC_TEACHER_ARTICLE: 'REC_TEACHER_ARTICLE',
};

export const cellTypeOf = ({type}: Row): string =>
  typeof type === 'string' && Object.hasOwn(ListRowTypes, type) ? ListRowTypes[type] : NORMAL;

export const rowCount = (rows: any): number => rows?.size ?? rows?.length ?? 0;

/** The rows as plain objects, with the special ones in their places. */
export function buildRows(held: unknown, {recommend = []}: SpecialDatas = {}): Row[] {
  const rows = plain<Row[] | undefined>(held) ?? [];
  if (!recommend.length && rows.every(Boolean)) return rows;
  const built = rows.filter(Boolean);
  for (const {position, item} of recommend) built.splice(position, 0, item);
  return built;
}

const idOf = (row: Row): string | number | undefined =>
  row.id ??
  row.objectId ??
  row.statusId ??
  row.feedId ??
  // several entries can tell of one article
  row.status?.id ??
  (row.feed ?? row.group ?? row.user ?? row.userInfo)?.id ??
  row.user?.objectId;

/** A key by position would hand a row's state to its neighbour when one before it goes. */
export function rowKeys(rows: Row[]): string[] {
  const seen = new Map<string, number>();
  return rows.map((row, index) => {
    const cellType = cellTypeOf(row);
    const key = cellType === NORMAL ? String(idOf(row) ?? row.type ?? `row ${index}`) : `${cellType}_${row.type}`;
    const times = seen.get(key) ?? 0;
    seen.set(key, times + 1);
    return times ? `${key} ${times}` : key;
  });
}

const {MY_CENTER_ARTICLES, MY_COLLECTED_ARTICLES, FIND_INDEX_NEW_RELEASE, MY_PUBLIC_ARTICLE, MY_PRIVACY_ARTICLE} =
  ListViewLocations;
const BARE = new Set<string | undefined>([
  MY_CENTER_ARTICLES,
  MY_COLLECTED_ARTICLES,
  FIND_INDEX_NEW_RELEASE,
  MY_PUBLIC_ARTICLE,
  MY_PRIVACY_ARTICLE,
]);

/** In some lists a row may be the article itself. */
export const fieldsOf = (row: Row, location?: string): Row =>
  BARE.has(location) && !row.feed ? {...row, feed: row} : row;
