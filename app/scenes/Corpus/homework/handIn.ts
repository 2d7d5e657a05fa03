import {outcome} from '@/packages/common/outcome';

export interface ChosenSet {
  corpusId?: string;
  inbox?: string;
}

export type HandIn = (params: {groupId: string; feedId: string; corpus: ChosenSet}) => any;

/** Files an article in several sets; answers whether each of them says that it has it. */
export async function handInto(sets: ChosenSet[], handIn: HandIn, place: {groupId: string; feedId: string}) {
  const results = await Promise.all(sets.map(corpus => outcome(handIn, {...place, corpus})));
  return results.every(result => result.ok && result.value?.code === 0);
}
