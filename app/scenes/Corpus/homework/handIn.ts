import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';

export interface ChosenCorpus {
  corpusId?: string;
  inbox?: string;
}

export type HandInAction = (params: {groupId: string; feedId: string; corpus: ChosenCorpus}) => any;

/** Adds an article to several homework sets. Returns whether all of them have it, and which ones have been deleted. */
export async function handInToCorpora(
  sets: ChosenCorpus[],
  handIn: HandInAction,
  article: {groupId: string; feedId: string},
) {
  const results = await Promise.all(sets.map(corpus => outcome(handIn, {...article, corpus})));
  return {
    isFiled: results.every(result => result.ok && result.value?.code === 0),
    error: results.find(result => !result.ok)?.error,
    gone: sets.filter((_, index) => {
      const result = results[index];
      return !result.ok && result.error?.code === ERROR_CODES.corpusGone;
    }),
  };
}
