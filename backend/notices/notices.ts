import type {At, CommentParentType, Gift} from '@/packages/common/contract/feedShapes';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {
  conversationTypes,
  groupNotificationTypes,
  msgTypes,
  type NotifyType,
  type notifyStaticLikeType,
} from '@/packages/common/contract/messaging';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context, Reader} from '../context';
import type {Database, Row, Tables} from '../database';
import {idOf} from '../ids';
import {feedLink, userLink} from '../links';
import {distinct} from '../paging';
import {messagesIn, post} from '../realtime/conversations';
import {canSee, isPublic} from '../writing/access';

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
    Under & {
      likeType: (typeof notifyStaticLikeType)[keyof typeof notifyStaticLikeType];
      content: string;
      groupId?: string;
      giftType?: Gift;
      giftName?: string;
      point?: number;
    };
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

/** As which kind of message each travels. */
const MESSAGE_TYPES: Record<keyof Told, number> = {
  SYSTEM: msgTypes.MSG_SYSTEM,
  COMMENT: msgTypes.MSG_COMMENT,
  STATUS: msgTypes.MSG_COMMENT,
  LIKE: msgTypes.MSG_LIKE,
  FAV: msgTypes.MSG_FAV,
  REVIEW: msgTypes.MSG_REVIEW,
  RATOUT: msgTypes.MSG_RATOUT,
  FOLLOW: msgTypes.MSG_FOLLOW,
};

const {CONV_STATIC, CONV_GROUP_TO_PEER, CONV_GROUP_TO_SUBSCRIBERS} = conversationTypes;

/** Who writes notices; nobody can log in as it. */
const SYSTEM = 'system';

declare module '../database' {
  interface Tables {
    /** What somebody doesn't want to hear of from people whom he doesn't follow. */
    MuteNotify: {userId: string; notifyTypes: NotifyType[]};
    /** Which announcements somebody has seen. */
    ReadBroadcast: {userId: string; message: string};
  }
}

/** Plain words, and links to people and things. */
type Sentence = (string | LinkSegment)[];

const segments = (sentence: Sentence) => sentence.map(part => (typeof part === 'string' ? {text: part} : part));

const wordsOf = (notifyLink: LinkSegment[]) => notifyLink.map(({text}) => text).join('');

type Conversation = Tables['_Conversation'];

/** A conversation that is there once somebody has something to read in it. */
const conversation = (db: Database, name: string, fields: Omit<Conversation, 'c'>) =>
  db.get('_Conversation', idOf(name)) ?? db.create('_Conversation', {...fields, objectId: idOf(name), c: SYSTEM});

/** Nobody hears of an article that he may not see. */
const mayHear = (db: Database, user: string, notifyLink: LinkSegment[]) =>
  notifyLink.every(({jumpType, jumpId}) => {
    const feed = jumpType === 'feed' ? db.get('Feed', jumpId) : undefined;
    return !feed || canSee({db, me: db.get('_User', user)}, feed);
  });

const isMuted = (db: Database, user: string, type: NotifyType, doer: string | undefined) =>
  db.first('MuteNotify', {userId: user})?.notifyTypes.includes(type) &&
  !db.first('Follow', {follower: user, followee: doer});

/** Tells somebody what the caller did; nobody hears of what he did himself. */
export function notify<T extends keyof Told>(
  {db, me}: Reader,
  user: string,
  type: T,
  sentence: Sentence,
  told: Told[T],
  createdAt?: string,
) {
  const notifyType = `NOTIFY_TYPE_${type}` as const;
  const notifyLink = segments(sentence);
  if (user === me?.objectId || !mayHear(db, user, notifyLink)) return;
  if (isMuted(db, user, notifyType, me?.objectId)) return;
  // Reports don't say who reported.
  const isSigned = me && type !== 'SYSTEM' && type !== 'RATOUT';
  const doer = isSigned && {userId: me.objectId, nickname: me.nickname, gender: me.gender, avatar: me.avatar};
  const held = conversation(db, `${notifyType}:${user}`, {m: [user], convType: CONV_STATIC, type: notifyType});
  const attrs = {...doer, ...told, notifyLink};
  const content = {
    _lctype: MESSAGE_TYPES[type],
    _lctext: wordsOf(notifyLink),
    _lcattrs: {type: notifyType, attrs},
  };
  post(db, held, {from: SYSTEM, content, createdAt});
}

/** Tells those who are named in a text. */
export function notifyNamed(
  context: Context,
  atUsers: At[],
  link: LinkSegment,
  told: Told['STATUS'],
  createdAt?: string,
) {
  const sentence = [userLink(context.requireMe()), '提到了你，见', link];
  const named = context.db.getAll('_User', distinct(atUsers.map(({id}) => id)));
  for (const {objectId} of named) notify(context, objectId, 'STATUS', sentence, told, createdAt);
}

const EVERYBODY = 'NOTIFY_TYPE_ANNOUNCEMENT';

const announce = (db: Database, from: string, _lctext: string, _lcattrs: object, createdAt?: string) =>
  post(db, conversation(db, EVERYBODY, {m: [], sys: true, convType: CONV_STATIC, type: EVERYBODY}), {
    from,
    content: {_lctype: msgTypes.MSG_SYSTEM, _lctext, _lcattrs},
    createdAt,
  });

/** Without a type in it: clients show its words as they are, and web addresses as links. */
export const notifyEverybody = (db: Database, from: string, text: string, createdAt?: string) =>
  announce(db, from, text, {}, createdAt);

const isForEverybody = (feed: Row<'Feed'>) => feed.category === 'noticeFeed' && feed.isGlobal && isPublic(feed);

/** Everybody hears of a notice when it is first there for the whole platform, and not of its later changes. */
export function notifyOfNotice(db: Database, feed: Row<'Feed'>, before?: Row<'Feed'>) {
  if (!isForEverybody(feed) || (before && isForEverybody(before))) return;
  const notifyLink = segments(['全平台通知：', feedLink(feed)]);
  announce(db, SYSTEM, wordsOf(notifyLink), {type: EVERYBODY, attrs: {notifyLink}});
}

/** The oldest first. */
export const announcements = (db: Database) => messagesIn(db, idOf(EVERYBODY)).reverse();

/** Who was told of a feed in this way, whichever group it was. */
export function heardOf(db: Database, kind: keyof typeof groupNotificationTypes, feedId: string): string[] {
  const told = db
    .find('Message', ({from, data}) => from === SYSTEM && data.includes(feedId))
    .filter(({data}) => JSON.parse(data)._lcattrs.notificationType === groupNotificationTypes[kind]);
  return told.flatMap(({conversation}) => db.need('_Conversation', conversation).m);
}

/** Tells those who run a group, or the given people, what the caller did there. */
export function notifyOfGroup(
  {db, me}: Reader,
  {objectId: groupId, name: groupName, subType: groupType}: Row<'Group'>,
  kind: keyof typeof groupNotificationTypes,
  sentence: Sentence,
  {to, content: quoted, createdAt}: {to?: string[]; content?: string; createdAt?: string} = {},
) {
  const told = to ?? db.find('GroupMember', {group: groupId, isAdmin: true}).map(({user}) => user);
  const notifyLink = segments(sentence);
  const users = told.filter(user => user !== me?.objectId && mayHear(db, user, notifyLink));
  const content = {
    _lctype: msgTypes.MSG_SITE,
    _lctext: wordsOf(notifyLink),
    _lcattrs: {notificationType: groupNotificationTypes[kind], attrs: {notifyLink, content: quoted}},
  };
  const shared = {groupType, groupId, attrs: {groupType, groupId, groupName}};
  // one line for each to whom it is personal, one for all who run the group together
  const circles = to ? users.map(user => [user]) : users.length ? [users.sort()] : [];
  for (const m of circles) {
    const convType = to ? CONV_GROUP_TO_PEER : CONV_GROUP_TO_SUBSCRIBERS;
    const held = conversation(db, [groupId, convType, ...m].join(), {m, convType, ...shared});
    post(db, held, {from: SYSTEM, content, createdAt});
  }
}
