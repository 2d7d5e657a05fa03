import type {At, CommentParentType, Gift} from '@/packages/common/contract/feedShapes';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context, Reader} from '../context';
import type {Database, Row} from '../database';
import {distinct} from '../paging';
import {canSee} from '../writing/access';

interface OfFeed {
  feedId?: string;
  title?: string;
}

interface Under {
  parentType: CommentParentType;
  parentId: string;
}

/** What each kind of notice says beside its sentence: taps lead there. */
interface Told {
  SYSTEM: {};
  FOLLOW: {};
  FAV: OfFeed;
  /** `id` is the review. */
  REVIEW: OfFeed & {id: string; content: string; reviewScore: string};
  /** `id` is the comment. */
  COMMENT: OfFeed & Under & {id: string; content: string};
  /** A gift has its kind, its name and what it is worth. */
  LIKE: OfFeed &
    Under & {likeType: 0 | 1; content: string; groupId?: string; giftType?: Gift; giftName?: string; point?: number};
  /** Where somebody was named. */
  STATUS: Under & {
    type: 'comment' | 'review' | 'atUser';
    id: string;
    statusId?: string;
    groupType?: GroupSubType;
    groupName?: string;
  };
  RATOUT: OfFeed & {reportId: string; typeLabel: string; reason: string};
}

/** What happened in a group, by the numbers that clients know. */
const GROUP_NOTICES = {
  joinApplication: 1,
  joinReply: 2,
  joinApproved: 3,
  joinRejected: 4,
  contributionApplication: 5,
  contributionReply: 6,
  contributionApproved: 7,
  contributionRejected: 8,
  broadcast: 9,
  scored: 10,
  marked: 11,
  specialBroadcast: 12,
  followed: 13,
};

declare module '../database' {
  interface Tables {
    /** What somebody is to hear of; an announcement is for everybody. */
    Notice: {
      user?: string;
      type: keyof Told | 'ANNOUNCEMENT';
      attrs: {notifyLink: LinkSegment[]; [told: string]: unknown};
    };
    GroupNotification: {
      group: string;
      users: string[];
      notificationType: number;
      attrs: {notifyLink: LinkSegment[]; content?: string};
    };
  }
}

/** Plain words, and links to people and things. */
type Sentence = (string | LinkSegment)[];

const segments = (sentence: Sentence) => sentence.map(part => (typeof part === 'string' ? {text: part} : part));

export const userLink = ({objectId, nickname}: Row<'_User'>): LinkSegment => ({
  text: nickname,
  jumpType: 'user',
  jumpId: objectId,
});

export const feedLink = ({objectId, title, abstract}: Row<'Feed'>): LinkSegment => ({
  text: `《${title || abstract}》`,
  jumpType: 'feed',
  jumpId: objectId,
});

export const groupLink = ({objectId, name, subType}: Row<'Group'>): LinkSegment => ({
  text: name,
  jumpType: 'group',
  jumpId: objectId,
  groupType: subType,
});

/** Nobody hears of an article that he may not see. */
const mayHear = (db: Database, user: string, notifyLink: LinkSegment[]) =>
  notifyLink.every(({jumpType, jumpId}) => {
    const feed = jumpType === 'feed' ? db.get('Feed', jumpId) : undefined;
    return !feed || canSee({db, me: db.get('_User', user)}, feed);
  });

/** Tells somebody what the caller did; nobody hears of what he did himself. */
export function notify<T extends keyof Told>(
  {db, me}: Reader,
  user: string,
  type: T,
  sentence: Sentence,
  told: Told[T],
) {
  const notifyLink = segments(sentence);
  if (user === me?.objectId || !mayHear(db, user, notifyLink)) return;
  // Reports don't say who reported.
  const isSigned = me && type !== 'SYSTEM' && type !== 'RATOUT';
  const doer = isSigned && {userId: me.objectId, nickname: me.nickname, gender: me.gender, avatar: me.avatar};
  db.create('Notice', {user, type, attrs: {...doer, ...told, notifyLink}});
}

/** Tells those who are named in a text. */
export function notifyNamed(context: Context, atUsers: At[], link: LinkSegment, told: Told['STATUS']) {
  const sentence = [userLink(context.requireMe()), '提到了你，见', link];
  const named = context.db.getAll('_User', distinct(atUsers.map(({id}) => id)));
  for (const {objectId} of named) notify(context, objectId, 'STATUS', sentence, told);
}

/** An announcement. */
export const notifyEverybody = (db: Database, text: string) =>
  db.create('Notice', {type: 'ANNOUNCEMENT', attrs: {notifyLink: [{text}]}});

/** Tells those who run a group, or the given people, what the caller did there. */
export function notifyOfGroup(
  {db, me}: Reader,
  {objectId: group}: Row<'Group'>,
  kind: keyof typeof GROUP_NOTICES,
  sentence: Sentence,
  {to, content}: {to?: string[]; content?: string} = {},
) {
  const told = to ?? db.find('GroupMember', {group, isAdmin: true}).map(({user}) => user);
  const notifyLink = segments(sentence);
  const users = told.filter(user => user !== me?.objectId && mayHear(db, user, notifyLink));
  const notificationType = GROUP_NOTICES[kind];
  if (users.length) db.create('GroupNotification', {group, users, notificationType, attrs: {notifyLink, content}});
}
