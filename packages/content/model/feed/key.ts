export const FEED_REDUCER_KEY = 'feed';
