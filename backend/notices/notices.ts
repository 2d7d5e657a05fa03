import type {CommentParentType, Gift, Mention} from '@/packages/common/contract/feedShapes';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {
  conversationTypes,
  groupNotificationTypes,
  msgTypes,
  type NotifyType,
  type notifyStaticLikeType,
} from '@/packages/common/contract/messaging';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Context, ReadContext} from '../context';
import type {Database, Row, Tables} from '../database';
import {idFromName} from '../ids';
import {feedLink, userLink} from '../links';
import {distinct} from '../paging';
import {messagesIn, postMessage} from '../realtime/conversations';
import {canSee, isPublic} from '../writing/access';

interface OfFeed {
  feedId?: string;
  title?: string;
}

interface Under {
  parentType: CommentParentType;
  parentId: string;
}

/** The data of each type of notice besides its text, such as the object to open. */
interface NoticeData {
  SYSTEM: {};
  FOLLOW: {};
  FAV: OfFeed;
  /** `id` is the id of the review. */
  REVIEW: OfFeed & {id: string; content: string; reviewScore: string};
  /** `id` is the id of the comment. */
  COMMENT: OfFeed & Under & {id: string; content: string};
  /** A like or a gift. Only a gift has `giftType`, `giftName` and `point`, its price in points. */
  LIKE: OfFeed &
    Under & {
      likeType: (typeof notifyStaticLikeType)[keyof typeof notifyStaticLikeType];
      content: string;
      groupId?: string;
      giftType?: Gift;
      giftName?: string;
      point?: number;
    };
  /** A mention of the user. `type` and `id` are those of the text that mentions him. */
  STATUS: Under & {
    type: 'comment' | 'review' | 'atUser';
    id: string;
    statusId?: string;
    groupType?: GroupSubType;
    groupName?: string;
  };
  RATOUT: OfFeed & {reportId: string; typeLabel: string; reason: string};
}

/** The message type (`_lctype`) for each type of notice. */
const MESSAGE_TYPES: Record<keyof NoticeData, number> = {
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

/** The sender of notices. No account has this id. */
const SYSTEM = 'system';

declare module '../database' {
  interface Tables {
    /** The types of notices that the user only gets from users whom he follows. */
    MuteNotify: {userId: string; notifyTypes: NotifyType[]};
    ReadBroadcast: {userId: string; message: string};
  }
}

/** Plain text, with links to users and objects. */
type Sentence = (string | LinkSegment)[];

const segments = (sentence: Sentence) => sentence.map(part => (typeof part === 'string' ? {text: part} : part));

const wordsOf = (notifyLink: LinkSegment[]) => notifyLink.map(({text}) => text).join('');

type Conversation = Tables['_Conversation'];

/** Returns the conversation for a type of notice; creates it with the first notice. */
const conversation = (db: Database, name: string, fields: Omit<Conversation, 'c'>) =>
  db.get('_Conversation', idFromName(name)) ??
  db.create('_Conversation', {...fields, objectId: idFromName(name), c: SYSTEM});

/** Whether the user may see all articles to which the notice links. */
const maySeeLinks = (db: Database, user: string, notifyLink: LinkSegment[]) =>
  notifyLink.every(({jumpType, jumpId}) => {
    const feed = jumpType === 'feed' ? db.get('Feed', jumpId) : undefined;
    return !feed || canSee({db, me: db.get('_User', user)}, feed);
  });

const isMuted = (db: Database, user: string, type: NotifyType, doer: string | undefined) =>
  db.first('MuteNotify', {userId: user})?.notifyTypes.includes(type) &&
  !db.first('Follow', {follower: user, followee: doer});

/**
 * Notifies a user of something that the reader (`me`) did. Does nothing if both are the same user, if the user may not
 * see a linked article, or has muted this type.
 */
export function notify<T extends keyof NoticeData>(
  {db, me}: ReadContext,
  user: string,
  type: T,
  sentence: Sentence,
  told: NoticeData[T],
  createdAt?: string,
) {
  const notifyType = `NOTIFY_TYPE_${type}` as const;
  const notifyLink = segments(sentence);
  if (user === me?.objectId || !maySeeLinks(db, user, notifyLink)) return;
  if (isMuted(db, user, notifyType, me?.objectId)) return;
  // a report doesn't reveal who sent it
  const isSigned = me && type !== 'SYSTEM' && type !== 'RATOUT';
  const doer = isSigned && {userId: me.objectId, nickname: me.nickname, gender: me.gender, avatar: me.avatar};
  const held = conversation(db, `${notifyType}:${user}`, {m: [user], convType: CONV_STATIC, type: notifyType});
  const attrs = {...doer, ...told, notifyLink};
  const content = {
    _lctype: MESSAGE_TYPES[type],
    _lctext: wordsOf(notifyLink),
    _lcattrs: {type: notifyType, attrs},
  };
  postMessage(db, held, {from: SYSTEM, content, createdAt});
}

/** Notifies the users who are mentioned in a text. */
export function notifyMentioned(
  context: Context,
  atUsers: Mention[],
  link: LinkSegment,
  told: NoticeData['STATUS'],
  createdAt?: string,
) {
  const sentence = [userLink(context.requireMe()), '提到了你，见', link];
  const named = context.db.getAll('_User', distinct(atUsers.map(({id}) => id)));
  for (const {objectId} of named) notify(context, objectId, 'STATUS', sentence, told, createdAt);
}

const EVERYBODY = 'NOTIFY_TYPE_ANNOUNCEMENT';

const announce = (db: Database, from: string, _lctext: string, _lcattrs: object, createdAt?: string) =>
  postMessage(db, conversation(db, EVERYBODY, {m: [], sys: true, convType: CONV_STATIC, type: EVERYBODY}), {
    from,
    content: {_lctype: msgTypes.MSG_SYSTEM, _lctext, _lcattrs},
    createdAt,
  });

/** Sends an announcement to everybody. Without a `type`, clients show plain text with clickable web addresses. */
export const notifyEverybody = (db: Database, from: string, text: string, createdAt?: string) =>
  announce(db, from, text, {}, createdAt);

const isForEverybody = (feed: Row<'Feed'>) => feed.category === 'noticeFeed' && feed.isGlobal && isPublic(feed);

/** Announces a notice to everybody when it first becomes public for the whole platform, not when it changes later. */
export function announceGlobalNotice(db: Database, feed: Row<'Feed'>, before?: Row<'Feed'>) {
  if (!isForEverybody(feed) || (before && isForEverybody(before))) return;
  const notifyLink = segments(['全平台通知：', feedLink(feed)]);
  announce(db, SYSTEM, wordsOf(notifyLink), {type: EVERYBODY, attrs: {notifyLink}});
}

/** All announcements, the oldest first. */
export const announcements = (db: Database) => messagesIn(db, idFromName(EVERYBODY)).reverse();

/** The users who have got this type of notice about an article, from any group. */
export function notifiedUsers(db: Database, kind: keyof typeof groupNotificationTypes, feedId: string): string[] {
  const told = db
    .find('Message', ({from, data}) => from === SYSTEM && data.includes(feedId))
    .filter(({data}) => JSON.parse(data)._lcattrs.notificationType === groupNotificationTypes[kind]);
  return told.flatMap(({conversation}) => db.getOrThrow('_Conversation', conversation).m);
}

/** Notifies the managers of a group, or the users in `to`, of something that the reader (`me`) did there. */
export function notifyOfGroupEvent(
  {db, me}: ReadContext,
  {objectId: groupId, name: groupName, subType: groupType}: Row<'Group'>,
  kind: keyof typeof groupNotificationTypes,
  sentence: Sentence,
  {to, content: quoted, createdAt}: {to?: string[]; content?: string; createdAt?: string} = {},
) {
  const told = to ?? db.find('GroupMember', {group: groupId, isAdmin: true}).map(({user}) => user);
  const notifyLink = segments(sentence);
  const users = told.filter(user => user !== me?.objectId && maySeeLinks(db, user, notifyLink));
  const content = {
    _lctype: msgTypes.MSG_SITE,
    _lctext: wordsOf(notifyLink),
    _lcattrs: {notificationType: groupNotificationTypes[kind], attrs: {notifyLink, content: quoted}},
  };
  const shared = {groupType, groupId, attrs: {groupType, groupId, groupName}};
  // each user in `to` has a conversation of his own, the managers share one
  const circles = to ? users.map(user => [user]) : users.length ? [users.sort()] : [];
  for (const m of circles) {
    const convType = to ? CONV_GROUP_TO_PEER : CONV_GROUP_TO_SUBSCRIBERS;
    const held = conversation(db, [groupId, convType, ...m].join(), {m, convType, ...shared});
    postMessage(db, held, {from: SYSTEM, content, createdAt});
  }
}
