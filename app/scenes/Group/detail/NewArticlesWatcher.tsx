import {useEffect, useRef} from 'react';
import {useSelector} from 'react-redux';
import {useIsShowing} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import {feedById} from '@/packages/content/model/feed/lookups';
import type {GroupPageProps} from '../groupPage';

interface NewArticlesWatcherProps {
  page: GroupPageProps;
  onCome: () => void;
}

/** Changes when the user publishes an article for this group, because `userFeeds` then ends with this article. */
function lastWritten(state: RootState, groupId: string, userId = '') {
  const feedId = state.feedList.userFeeds.get(userId)?.last();
  return feedById(state, feedId).ctrbTags?.some(tag => tag.includes(groupId)) ? feedId : undefined;
}

/**
 * Refreshes the page of a group when the user returns to it and articles were published, contributed or accepted
 * meanwhile. This is a component of its own, so that the page doesn't re-render when other pages open above it.
 */
export function NewArticlesWatcher({page, onCome}: NewArticlesWatcherProps) {
  const {groupId, activeUserId, site, verifingCount} = page;
  const isShowing = useIsShowing();
  const written = useSelector((state: RootState) => lastWritten(state, groupId, activeUserId));
  const texts = [site.articleCnt, verifingCount, written].join();
  const seen = useRef({isShowing, texts, activeUserId});
  const latest = useRef(onCome);
  latest.current = onCome;
  useEffect(() => {
    const before = seen.current;
    seen.current = isShowing ? {isShowing, texts, activeUserId} : {...before, isShowing};
    // after a sign-in, `GroupFrame` reloads the page itself
    const isBack = isShowing && !before.isShowing && before.activeUserId === activeUserId;
    if (isBack && before.texts !== texts) latest.current();
  }, [isShowing, texts, activeUserId]);
  return null;
}
