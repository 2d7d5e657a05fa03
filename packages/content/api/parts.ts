import type {RawUser} from '@/packages/common/contract/shapes';
import {id} from '@/packages/common/schemas';
import {Article} from '../model/records/feed/Article';
import {Feed} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';
import {Status, StatusMetadata} from '../model/records/feed/Status';
import {GroupMember} from '../model/records/group/GroupMember';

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

/** Parses the named parts of a response. Missing parts get no key in the result. */
export const parseParts = <P extends Part>(answer: Answer<P>, ...names: P[]): Parts<P> =>
  Object.fromEntries(
    names.filter(name => answer[name]).map(name => [name, parsers[name](answer[name] as any)]),
  ) as Parts<P>;

/** Parses a row of a list of statuses. The store expects `metadata` as `statusMetadata`. */
export function parseStatusRow(item: Answer<'status' | 'feed' | 'metadata'>) {
  const {metadata, ...row} = parseParts(item, 'status', 'feed', 'metadata');
  return {...row, ...(metadata && {statusMetadata: metadata})};
}

interface InGroup {
  group?: unknown;
  groupMember?: Parameters<typeof GroupMember.fromCloudFuncResult>[0];
}

/** The memberships that rows contain, by group id. */
export function membersByGroup(rows: readonly InGroup[]): {[groupId: string]: GroupMember[]} {
  const members: {[groupId: string]: GroupMember[]} = {};
  for (const {group, groupMember} of rows) {
    const groupId = id.read(group);
    if (!groupId || !groupMember) continue;
    members[groupId] ??= [];
    members[groupId].push(GroupMember.fromCloudFuncResult(groupMember));
  }
  return members;
}

/** Each user once, in order of first appearance. */
export const distinctUsers = <User extends RawUser>(users: (User | undefined)[]): User[] => {
  const byId = new Map<string, User>();
  for (const user of users) if (user && !byId.has(user.objectId)) byId.set(user.objectId, user);
  return [...byId.values()];
};
