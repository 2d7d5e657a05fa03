import type {RawUser} from '@/packages/common/contract/shapes';
import {Article} from '../model/records/feed/Article';
import {Feed} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';
import {Status, StatusMetadata} from '../model/records/feed/Status';

const parsers = {
  article: Article.fromCloudFuncResult,
  feed: Feed.fromCloudFuncResult,
  review: Review.fromCloudFuncResult,
  status: Status.fromCloudFuncResult,
  metadata: StatusMetadata.fromCloudFuncResult,
};

type Parsers = typeof parsers;
type Part = keyof Parsers;
type Answer<P extends Part> = {[K in P]?: Parameters<Parsers[K]>[0]};
type Parts<P extends Part> = {[K in P]?: ReturnType<Parsers[K]>};

/** Records of those parts of an answer that are there; the others have no key. */
export const partsOf = <P extends Part>(answer: Answer<P>, ...names: P[]): Parts<P> =>
  Object.fromEntries(
    names.filter(name => answer[name]).map(name => [name, parsers[name](answer[name] as any)]),
  ) as Parts<P>;

/** A row of a list of contributions. */
export function statusRow(item: Answer<'status' | 'feed' | 'metadata'>) {
  const {metadata, ...row} = partsOf(item, 'status', 'feed', 'metadata');
  return {...row, ...(metadata && {statusMetadata: metadata})};
}

/** Each user once, in order of first appearance. */
export const distinctUsers = (users: (RawUser | undefined)[]): RawUser[] => {
  const byId = new Map<string, RawUser>();
  for (const user of users) if (user && !byId.has(user.objectId)) byId.set(user.objectId, user);
  return [...byId.values()];
};
