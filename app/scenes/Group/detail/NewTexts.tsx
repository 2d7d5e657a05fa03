import {useEffect, useRef} from 'react';
import {useSelector} from 'react-redux';
import {useIsShowing} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import {feedById} from '@/packages/content/model/feed/lookups';
import type {GroupPageProps} from '../groupPage';

interface NewTextsProps {
  page: GroupPageProps;
  onCome: () => void;
}

/** What the viewer published last, if he wrote it for this group. */
function lastWritten(state: RootState, groupId: string, userId = '') {
  const feedId = state.feedList.userFeeds.get(userId)?.last();
  return feedById(state, feedId).ctrbTags?.some(tag => tag.includes(groupId)) ? feedId : undefined;
}

/**
 * Tells the page of a group, when one comes back to it, that texts were written for it, brought or let in meanwhile. It
 * stands by itself, so that the page isn't drawn when others open over it.
 */
export function NewTexts({page, onCome}: NewTextsProps) {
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
    // for another viewer the page begins anew by itself
    const isBack = isShowing && !before.isShowing && before.activeUserId === activeUserId;
    if (isBack && before.texts !== texts) latest.current();
  }, [isShowing, texts, activeUserId]);
  return null;
}
