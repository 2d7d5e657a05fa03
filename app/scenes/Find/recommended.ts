import {open} from '@/app/router';

export const readingEvent = {event: '发现-推荐-点击推荐文章'};

export const openRecommendedArticle = (feedId?: string) => {
  if (feedId) open('FEED_DETAIL', {feedId, feedType: 'article'});
};

export const authorLine = (creator?: {nickname?: string}) => `文/${creator?.nickname || '佚名'}`;
