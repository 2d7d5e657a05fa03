import type {ColumnPlate} from '@/packages/common/contract/app';

/** The plate and the tags of a column. The first tag is the plate's name, the others are topics of this plate. */
export interface TagChoice {
  selectedPlateId: string;
  selectedTags: string[];
}

/** Stored as `relativePlate` of a column without a plate. */
export const NO_PLATE = '-1';

export const togglePlate = (choice: TagChoice, {plateId, plateName}: ColumnPlate): TagChoice =>
  choice.selectedPlateId === plateId
    ? {selectedPlateId: '', selectedTags: []}
    : {selectedPlateId: plateId, selectedTags: [plateName]};

/** The topics of the chosen plate, and how many of them a column can have. */
export function topicsOf(plates: readonly ColumnPlate[], {selectedPlateId}: TagChoice) {
  const {datas = [], optionalRange} = plates.find(({plateId}) => plateId === selectedPlateId)?.datas[0] ?? {};
  return {topics: datas, most: optionalRange?.[1] ?? datas.length};
}

/** Returns undefined if the column already has `most` topics. */
export function toggleTopic(choice: TagChoice, topic: string, most: number): TagChoice | undefined {
  const {selectedTags} = choice;
  if (selectedTags.includes(topic)) return {...choice, selectedTags: selectedTags.filter(tag => tag !== topic)};
  // `selectedTags` also contains the plate's name
  return selectedTags.length > most ? undefined : {...choice, selectedTags: [...selectedTags, topic]};
}
