import type {TimelineType} from '@/packages/common/contract/feedShapes';

const FORWARDED: string[] = [
  'repostFeed',
  'reviewAndRepostFeed',
  'commentAndRepostFeed',
  'recommendAndRepostFeed',
] satisfies TimelineType[];
// the first one too: a group took the article in
const PUBLISHED: string[] = ['contributeAndRepostFeed', 'postFeed'] satisfies TimelineType[];

/** Whether an entry of the timeline forwards an article. */
export const isForwardType = (type = ''): boolean => FORWARDED.includes(type);
/** Whether it brings the article itself. */
export const isPublishType = (type = ''): boolean => PUBLISHED.includes(type);
