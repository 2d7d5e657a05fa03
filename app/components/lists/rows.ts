import {ListViewLocations, SpecialListCellTypes} from '@/app/constants/listLocations';
import {plain} from '@/packages/common/plain';

export type Row = Record<string, any>;

/** Rows that a screen inserts into its list. */
export interface SpecialDatas {
  recommend?: {position: number; item: Row}[];
}

export const NORMAL_CELL = 'NORMAL';

const {ARTICLE_LIST_CELL, HORIZONTAL_LIST_CELL} = SpecialListCellTypes;
const {HOT_SPECIAL_COLUMN, LATEST_SPECIAL_COLUMN, RECOMMEND_SPECIAL_COLUMN} = SpecialListCellTypes;

/** The special cells for some types of rows. Rows of other types have the cell for the list's `location`. */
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
  // these have no cell, so they aren't shown
  REC_PAGER: 'REC_PAGER',
  REC_TAG: 'REC_TAG',
  reprint: 'reprint',
  REC_TEACHER_ARTICLE: 'REC_TEACHER_ARTICLE',
};

export const cellTypeOf = ({type}: Row): string =>
  typeof type === 'string' && Object.hasOwn(ListRowTypes, type) ? ListRowTypes[type] : NORMAL_CELL;

export const rowCount = (rows: any): number => rows?.size ?? rows?.length ?? 0;

/** Returns the rows as plain objects, with the special rows at their positions. */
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
  // the entry's id comes before the article's, because several entries can refer to the same article
  row.status?.id ??
  (row.feed ?? row.group ?? row.user ?? row.userInfo)?.id ??
  row.user?.objectId;

/**
 * Returns a React key for each row. If positions were the keys, the row after a removed row would get the state of
 * the removed one.
 */
export function rowKeys(rows: Row[]): string[] {
  const seen = new Map<string, number>();
  return rows.map((row, index) => {
    const cellType = cellTypeOf(row);
    const key = cellType === NORMAL_CELL ? String(idOf(row) ?? row.type ?? `row ${index}`) : `${cellType}_${row.type}`;
    const times = seen.get(key) ?? 0;
    seen.set(key, times + 1);
    return times ? `${key} ${times}` : key;
  });
}

const {MY_CENTER_ARTICLES, MY_COLLECTED_ARTICLES, FIND_INDEX_NEW_RELEASE, MY_PUBLIC_ARTICLE, MY_PRIVACY_ARTICLE} =
  ListViewLocations;
const ARTICLE_LISTS = new Set<string | undefined>([
  MY_CENTER_ARTICLES,
  MY_COLLECTED_ARTICLES,
  FIND_INDEX_NEW_RELEASE,
  MY_PUBLIC_ARTICLE,
  MY_PRIVACY_ARTICLE,
]);

/** In some lists a row can be the article itself, which the cell expects in `feed`. */
export const cellFieldsOf = (row: Row, location?: string): Row =>
  ARTICLE_LISTS.has(location) && !row.feed ? {...row, feed: row} : row;
