import {calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import type {ArticleCellProps} from './ArticleFrame';

/** What only the account itself may know. */
type Private = Partial<Record<'phone' | 'email' | 'username' | 'token', string>>;

/** Opens an article with all that the row knows of it and its author, so that the page has something to show at once. */
export function openWithDetail({feed, creator, passedProps}: ArticleCellProps) {
  if (!feed?.id) return;
  const {id: feedId, ...article} = feed;
  const {type, phone, email, username, token, ...author} = (creator ?? {}) as typeof creator & Private;
  open('FEED_DETAIL', {
    feedId,
    feedType: 'article',
    creatorId: creator?.id,
    ...article,
    ...author,
    from: calcuStatFromParam('feed', passedProps?.from),
  });
}
