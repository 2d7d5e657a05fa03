import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import type {Author} from '../parts/AuthorView';
import {publicInfo} from '../parts/publicInfo';
import type {ArticleCellProps} from './ArticleFrame';

interface Opened extends Pick<ArticleCellProps, 'feed' | 'creator'> {
  passedProps?: {from?: Attribution};
}

/** Opens an article. The page gets the row's data about the article and its author, and can show them at once. */
export function openArticleWithPreview({feed, creator, passedProps}: Opened) {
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
