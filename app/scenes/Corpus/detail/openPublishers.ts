import {open} from '@/app/router';
import {thisMonth} from '../../Daily/months';
import type {CorpusDetailProps} from '../corpusProps';
import {getFeedStatFrom} from './corpusKinds';

function weekOf({data}: CorpusDetailProps) {
  const year = Number.parseInt(data?.from ?? '', 10);
  const month = Number(data?.month);
  return {...(year && month ? {year, month} : thisMonth()), week: data?.week};
}

/** Opens the list of who has written for a week or homework set, and who hasn't. */
export function handleWatchWriteArticle(page: CorpusDetailProps) {
  const {corpusType, corpusId, site, activeUserId, isGroupAdmin, isSysAdmin} = page;
  const viewer = {activeUserId, isAdmin: Boolean(isGroupAdmin || isSysAdmin), from: getFeedStatFrom(page)};
  if (corpusType !== 'weeklyCorpus') return open('PUBLISH_ART_BY_USER', {...viewer, corpusId});
  open('PUBLISH_ART_BY_USER', {...viewer, ...weekOf(page), groupId: site?.id, corpusType});
}
