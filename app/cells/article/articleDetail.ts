import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import type {Author} from '../parts/AuthorView';
import {publicInfo} from '../parts/publicInfo';
import type {ArticleCellProps} from './ArticleFrame';

interface Opened extends Pick<ArticleCellProps, 'feed' | 'creator'> {
  passedProps?: {from?: Attribution};
}

/** Opens an article with the row's data about it and its author, which the page can show at once. */
export function openWithDetail({feed, creator, passedProps}: Opened) {
  if (!feed?.id) return;
  const {id: feedId, ...article} = feed;
  const {type, ...author} = publicInfo<Author>(creator ?? {});
  open('FEED_DETAIL', {
    feedId,
    feedType: 'article',
    creatorId: creator?.id,
    ...article,
    ...author,
    from: calcuStatFromParam('feed', passedProps?.from),
  });
}
