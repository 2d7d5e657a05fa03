import {open} from '@/app/router';
import type {CorpusDetailProps} from '../corpusProps';
import {getFeedStatFrom} from './corpusKinds';

function weekOf({data}: CorpusDetailProps) {
  const year = Number.parseInt(data?.from ?? '', 10);
  const month = Number(data?.month);
  if (year && month) return {year, month, week: data?.week};
  const today = new Date();
  return {year: today.getFullYear(), month: today.getMonth() + 1, week: data?.week};
}

/** Shows who wrote for a week or a set, and who didn't. */
export function handleWatchWriteArticle(page: CorpusDetailProps) {
  const {corpusType, corpusId, site, activeUserId, isGroupAdmin, isSysAdmin} = page;
  const viewer = {activeUserId, isAdmin: Boolean(isGroupAdmin || isSysAdmin), from: getFeedStatFrom(page)};
  if (corpusType !== 'weeklyCorpus') return open('PUBLISH_ART_BY_USER', {...viewer, corpusId});
  open('PUBLISH_ART_BY_USER', {...viewer, ...weekOf(page), groupId: site?.id, corpusType});
}
