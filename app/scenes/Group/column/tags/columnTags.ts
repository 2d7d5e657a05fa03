import type {ColumnTag} from '@/packages/common/contract/application';

/** Where a column belongs: a plate, and as tags the plate's name before those of its topics that it is about. */
export interface TagChoice {
  selectedPlateId: string;
  selectedTags: string[];
}

/** How a column is stored that belongs to no plate. */
export const NO_PLATE = '-1';

export const togglePlate = (choice: TagChoice, {plateId, plateName}: ColumnTag): TagChoice =>
  choice.selectedPlateId === plateId
    ? {selectedPlateId: '', selectedTags: []}
    : {selectedPlateId: plateId, selectedTags: [plateName]};

/** The topics of the chosen plate, and how many of them a column can have. */
export function topicsOf(plates: readonly ColumnTag[], {selectedPlateId}: TagChoice) {
  const {datas = [], optionalRange} = plates.find(({plateId}) => plateId === selectedPlateId)?.datas[0] ?? {};
  return {topics: datas, most: optionalRange?.[1] ?? datas.length};
}

/** Nothing when there are enough already. */
export function toggleTopic(choice: TagChoice, topic: string, most: number): TagChoice | undefined {
  const {selectedTags} = choice;
  if (selectedTags.includes(topic)) return {...choice, selectedTags: selectedTags.filter(tag => tag !== topic)};
  // the plate's name is one of them
  return selectedTags.length > most ? undefined : {...choice, selectedTags: [...selectedTags, topic]};
}
