import {formatContribution, parseContribution, withoutDuplicates} from '../contributions';

/** Tags from which the author must choose before he publishes in a plate. */
export interface MustTagGroup {
  subTagTitle?: string;
  /** The minimum and maximum number of chosen tags. */
  optionalRange?: number[];
  datas: string[];
}

export interface MustTagGroupChoice extends MustTagGroup {
  selectDatas: string[];
}

/** A category of writing with its plates, or a single plate. */
export interface MustTagEntry {
  name?: string;
  isPlate?: boolean;
  feedCategory?: string;
  plateId?: string;
  plateName?: string;
  /** The title of the next step. */
  subTagTitle?: string;
  datas?: (MustTagEntry | MustTagGroup)[];
}

interface EmptySlot {
  isEmpty: true;
  name: string;
}

export type Slot = MustTagEntry | MustTagGroupChoice[] | EmptySlot;

/** The choices made so far: one slot per step. */
export interface MustTagChoices {
  selectTags: Slot[];
  selectTagTitles: string[];
}

const EMPTY: EmptySlot = {isEmpty: true, name: '点击选择'};
const FIRST = '类别';

export const isEmptySlot = (slot?: Slot): slot is EmptySlot => Boolean(slot && 'isEmpty' in slot);
const isGroups = (slot?: Slot): slot is MustTagGroupChoice[] => Array.isArray(slot);
const entryAt = ({selectTags}: MustTagChoices, index: number): MustTagEntry | undefined => {
  const slot = selectTags[index];
  return slot && !isEmptySlot(slot) && !isGroups(slot) ? slot : undefined;
};

const groupsOf = ({plateId, datas = []}: MustTagEntry) => (plateId ? (datas as MustTagGroup[]) : []);
const minimumOf = ({optionalRange = []}: MustTagGroup) => optionalRange[0] ?? 0;
export const maximumOf = ({optionalRange = []}: MustTagGroup) => optionalRange[1] ?? 0;
export const isRequired = (group: MustTagGroup) => minimumOf(group) > 0;

export const labelOfEntry = ({name, plateName}: MustTagEntry) => name || plateName || '';

export function labelOf(slot: Slot): string {
  if (!isGroups(slot)) return labelOfEntry(slot);
  const first = slot.find(({selectDatas}) => selectDatas.length)?.selectDatas;
  return first ? (first.length > 1 ? '...' : first[0]) : EMPTY.name;
}

const nothingChosen: MustTagChoices = {selectTags: [EMPTY], selectTagTitles: [FIRST]};

/** Separates an article's plates from its other contributions. */
export function splitContributions(ctrbTags: string[] = []) {
  const isPlate = (text: string) => parseContribution(text).kind === 'plate' && Boolean(parseContribution(text).id);
  return {
    plateIds: [...new Set(ctrbTags.filter(isPlate).map(text => parseContribution(text).id))],
    others: ctrbTags.filter(text => !isPlate(text)),
  };
}

/** Rebuilds the steps that lead to an article's plate and tags. */
export function restoreChoices(tagList: MustTagEntry[], plateIds: string[], tags: string[] = []): MustTagChoices {
  const [plateId] = plateIds;
  if (plateIds.length !== 1) return nothingChosen;
  const isIt = (entry: MustTagEntry) => entry.plateId === plateId;
  const direct = tagList.find(isIt);
  const category = direct ? undefined : tagList.find(entry => !entry.isPlate);
  const plate = direct ?? (category?.datas as MustTagEntry[] | undefined)?.find(isIt);
  if (!plate) return nothingChosen;
  const path = category ? [category, plate] : [plate];
  const groups = groupsOf(plate);
  const chosen = groups.map(group => ({
    ...group,
    selectDatas: [...new Set(tags)].filter(tag => group.datas.includes(tag)),
  }));
  const last = chosen.some(({selectDatas}) => selectDatas.length) ? chosen : EMPTY;
  return {
    selectTags: groups.length && tags.length ? [...path, last] : path,
    selectTagTitles: [FIRST, ...path.map(({subTagTitle = ''}) => subTagTitle)],
  };
}

export interface Options {
  /** The author chooses one of these entries, or tags from `groups`. */
  entries: MustTagEntry[];
  /** The author chooses several tags from each group. `selectDatas` has the current choice. */
  groups: MustTagGroupChoice[];
}

export function optionsAt(tagList: MustTagEntry[], choices: MustTagChoices, index: number): Options {
  if (index === 0) return {entries: tagList, groups: []};
  const before = entryAt(choices, index - 1);
  if (!before?.plateId) return {entries: (before?.datas as MustTagEntry[]) ?? [], groups: []};
  const slot = choices.selectTags[index];
  const groups = isGroups(slot) ? slot : groupsOf(before).map(group => ({...group, selectDatas: []}));
  return {entries: [], groups};
}

export const hasOptions = ({entries, groups}: Options) => entries.length > 0 || groups.length > 0;

export const replaceSlot = (choices: MustTagChoices, index: number, slot: Slot): MustTagChoices => ({
  ...choices,
  selectTags: choices.selectTags.map((held, place) => (place === index ? slot : held)),
});

/** Selects or deselects a tag, if the group's `optionalRange` allows it. */
export function toggleName(groups: MustTagGroupChoice[], index: number, name: string): MustTagGroupChoice[] {
  const group = groups[index];
  const {selectDatas} = group;
  const isChosen = selectDatas.includes(name);
  const isAllowed = isChosen ? selectDatas.length > minimumOf(group) : selectDatas.length < maximumOf(group);
  if (!isAllowed) return groups;
  const changed = isChosen ? selectDatas.filter(held => held !== name) : [...selectDatas, name];
  return groups.map((held, place) => (place === index ? {...held, selectDatas: changed} : held));
}

const isFull = (group: MustTagGroupChoice) =>
  (group.optionalRange?.length ?? 0) >= 2 && group.selectDatas.length >= maximumOf(group);

/** Whether nothing more can be chosen in a slot. */
export const isSlotFull = (slot?: Slot) => !isGroups(slot) || slot.every(isFull);

/**
 * Confirms the choice at `index`: removes the choices of all later steps and, after an entry, adds an empty slot for
 * the next step.
 */
export function advance({selectTags, selectTagTitles}: MustTagChoices, index: number): MustTagChoices {
  const choices = {selectTags: selectTags.slice(0, index + 1), selectTagTitles: selectTagTitles.slice(0, index + 1)};
  const entry = entryAt(choices, index);
  if (!entry) return choices;
  return {
    selectTags: [...choices.selectTags, EMPTY],
    selectTagTitles: [...choices.selectTagTitles, entry.subTagTitle ?? ''],
  };
}

export const categoryOf = (choices: MustTagChoices) => entryAt(choices, 0)?.feedCategory;

/** Whether a plate and the tags that it requires are chosen. */
export function areMustTagsComplete(choices: MustTagChoices): boolean {
  const place = choices.selectTags.findLastIndex((_, index) => entryAt(choices, index)?.plateId);
  const plate = entryAt(choices, place);
  const after = choices.selectTags[place + 1];
  if (!plate || !after) return false;
  const groups = isGroups(after) ? after : groupsOf(plate).map(group => ({...group, selectDatas: []}));
  return groups.every(group => group.selectDatas.length >= minimumOf(group));
}

/** The article's `ctrbTags` and `tags` that follow from the choices. */
export function mustTagsOf(
  choices: MustTagChoices,
  isPublic: boolean,
  others: string[],
): {ctrbTags: string[]; tags: string[]} {
  const entries = choices.selectTags.flatMap((_, index) => entryAt(choices, index) ?? []);
  const plates = entries.flatMap(({plateId: id, plateName: name = ''}) =>
    id ? formatContribution({kind: 'plate', id, isPublic, name}) : [],
  );
  const names = choices.selectTags.flatMap(slot => {
    if (isEmptySlot(slot)) return [];
    if (isGroups(slot)) return slot.flatMap(({selectDatas}) => selectDatas);
    return (slot.plateId ? slot.plateName : slot.name) || [];
  });
  return {ctrbTags: withoutDuplicates([...plates, ...others]), tags: [...new Set(names)]};
}
