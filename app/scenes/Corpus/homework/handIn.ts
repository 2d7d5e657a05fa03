import {REFUSALS} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';

export interface ChosenSet {
  corpusId?: string;
  inbox?: string;
}

export type HandIn = (params: {groupId: string; feedId: string; corpus: ChosenSet}) => any;

/** Files an article in several sets; answers whether each of them says that it has it, and those that are gone. */
export async function handInto(sets: ChosenSet[], handIn: HandIn, place: {groupId: string; feedId: string}) {
  const results = await Promise.all(sets.map(corpus => outcome(handIn, {...place, corpus})));
  return {
    isFiled: results.every(result => result.ok && result.value?.code === 0),
    gone: sets.filter((_, index) => {
      const result = results[index];
      return !result.ok && result.error?.code === REFUSALS.corpusGone;
    }),
  };
}
