import {type BankCategoryTags, NO_FILTER, type TagRow} from '@/packages/common/contract/feedLists';
import {getOwnValue} from '@/packages/common/getOwnValue';

/** The chosen tag of each row, by the row's `titleAlias`. The row of plates has the key "plate". */
export type TagObject = {[row: string]: string};

export interface ShownRow extends TagRow {
  /** The tag on which this row depends. */
  parent?: string;
}

const PLATE = 'plate';

const firstOf = ({datas}: TagRow): string => datas[0] ?? '';
const firstTags = (rows: TagRow[]): TagObject => Object.fromEntries(rows.map(row => [row.titleAlias, firstOf(row)]));

/** The rows that depend on `tag` of the first row. `subDatas.other` is for tags without rows of their own. */
function rowsUnder(category: BankCategoryTags, tag: string): {rows: TagRow[]; isOther?: boolean} {
  if (!category.isPlate) {
    const plate = tag === NO_FILTER ? undefined : category.datas.find(({plateName}) => plateName === tag);
    return {rows: plate?.datas ?? []};
  }
  const {subDatas = {}} = category;
  const own = getOwnValue(subDatas, tag);
  if (own?.length) return {rows: own};
  return {rows: (tag !== NO_FILTER && subDatas.other) || [], isOther: true};
}

/** The chosen tags when a category is opened: the first one of each row, unless `given` has another. */
export function getDefaultCurrentTagObject(category?: BankCategoryTags, given?: TagObject): TagObject {
  if (!category?.datas.length) return {...given};
  if (!category.isPlate) return {[PLATE]: category.datas[0].plateName, ...given};
  const main = firstTags(category.datas);
  const governing = {...main, ...given}[category.datas[0].titleAlias];
  return {...main, ...firstTags(rowsUnder(category, governing).rows), ...given};
}

/** The visible rows: those of the category, then those that depend on the chosen tag. */
export function shownRows(category: BankCategoryTags | undefined, chosen: TagObject): ShownRow[] {
  if (!category?.datas.length) return [];
  const main: TagRow[] = category.isPlate
    ? category.datas
    : [{titleAlias: PLATE, datas: category.datas.map(({plateName}) => plateName)}];
  const parent = chosen[main[0].titleAlias];
  return [...main, ...rowsUnder(category, parent).rows.map(row => ({...row, parent}))];
}

/** Returns the choice after a tap on a tag. */
export function switchTagObject(category: BankCategoryTags, chosen: TagObject, row: ShownRow, tag: string): TagObject {
  const {titleAlias, parent} = row;
  if (!category.isPlate) {
    const plate = category.datas.find(({plateName}) => plateName === (parent ?? tag));
    return {...firstTags(plate?.datas ?? []), ...(parent !== undefined && {[PLATE]: parent}), [titleAlias]: tag};
  }
  const kept = (each: TagRow) => chosen[each.titleAlias] || firstOf(each);
  const main = {...Object.fromEntries(category.datas.map(each => [each.titleAlias, kept(each)])), [titleAlias]: tag};
  const {rows, isOther} = rowsUnder(category, main[category.datas[0].titleAlias]);
  const under = rows.map(each => {
    const isKept = !isOther && each.datas.includes(chosen[each.titleAlias]);
    return [each.titleAlias, isKept ? chosen[each.titleAlias] : firstOf(each)];
  });
  return {...main, ...Object.fromEntries(under), [titleAlias]: tag};
}
