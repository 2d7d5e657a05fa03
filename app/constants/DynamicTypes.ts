const FORWARDED = ['repostFeed', 'reviewAndRepostFeed', 'commentAndRepostFeed', 'recommendAndRepostFeed'];
// the first one too: a group took the article in
const PUBLISHED = ['contributeAndRepostFeed', 'postFeed'];

/** Whether an entry of the timeline forwards an article. */
export const isForwardType = (type = ''): boolean => FORWARDED.includes(type);
/** Whether it brings the article itself. */
export const isPublishType = (type = ''): boolean => PUBLISHED.includes(type);
