import type {TimelineEntryType} from '@/packages/common/contract/feedShapes';

const FORWARDED: string[] = [
  'repostFeed',
  'reviewAndRepostFeed',
  'commentAndRepostFeed',
  'recommendAndRepostFeed',
] satisfies TimelineEntryType[];
// "postFeed": a user has published an article; "contributeAndRepostFeed": a group has accepted it
const PUBLISHED: string[] = ['contributeAndRepostFeed', 'postFeed'] satisfies TimelineEntryType[];

export const isForwardType = (type = ''): boolean => FORWARDED.includes(type);
export const isPublishType = (type = ''): boolean => PUBLISHED.includes(type);
