import {type Context, requireSelf} from '../context';
import type {ClassName, Row} from '../database';
import type {ClassWrites} from '../door/accepted';
import {fail} from '../errors';
import {latestOf} from '../groups/answers';
import {penNameIn, requireManager} from '../groups/members';
import {placedIn} from '../groups/placing';
import {changeUser, createDetail} from '../people/accounts';
import {rawUser} from '../people/answers';
import {changeDetail, OWN_DETAIL_FIELDS} from '../people/details';
import {isTooLong} from '../people/nicknames';
import {pick} from '../pick';
import {conversationsOf, dated, isIn, rawConversation} from '../realtime/conversations';
import {needFeed} from '../writing/access';
import {rawFeedLight} from '../writing/answers';
import {rawUserDetail} from '../writing/userDetails';

type Fields = Record<string, any>;

type Written<C> = C extends keyof ClassWrites ? ClassWrites[C] : never;

/** How clients may use a class through the storage interface; what isn't allowed here is refused. */
export interface DirectClass<C extends ClassName = any> {
  /** Fields that a query may name. */
  asked: string[];
  /** Those that this caller may find; without it all. */
  rows?(context: Context): Row<C>[];
  /** Private ones: a query must know their whole value. */
  exact?: string[];
  /** The row as this caller may see it, with `{objectId}` for what it points to. */
  show(context: Context, row: Row<C>, where: Fields): Fields;
  /** Where these fields point to. */
  pointers?: Record<string, ClassName>;
  // Their fields are typed at the door, or there is no writing.
  create?(context: Context, fields: Written<C>): Row<C>;
  save?(context: Context, row: Row<C>, fields: Written<C>): Row<C>;
  remove?: true;
}

export const directClasses: {[C in ClassName]?: DirectClass<C>} = {
  _User: {
    asked: ['objectId', 'type', 'nickname', 'gender', 'createdAt', 'updatedAt'],
    exact: ['mobilePhoneNumber', 'username', 'email'],
    /** Who looks for a number learns whether there is an account, and not whose it is: dates and ids would lead to him. */
    show: (context, user, where) =>
      where.mobilePhoneNumber || where.username || where.email
        ? {createdAt: undefined, updatedAt: undefined}
        : rawUser(context, user.objectId),
    pointers: {detail: 'UserDetail'},
    save(context, user, {mobilePhoneVerified: _, emailVerified: __, ...fields}) {
      requireSelf(context, user.objectId);
      return changeUser(context.db, user, fields);
    },
  },

  UserDetail: {
    asked: ['objectId'],
    show: (context, {objectId}) => rawUserDetail(context, objectId),
    pointers: {group: 'Group'},
    create: ({db}, fields) => createDetail(db, pick(fields, OWN_DETAIL_FIELDS)),
    save(context, detail, {userId, ...fields}) {
      requireSelf(context, detail.userId ?? '');
      if (userId && userId !== detail.userId) fail(403);
      return changeDetail(context.db, detail.objectId, fields);
    },
  },

  Group: {
    asked: ['objectId'],
    show: ({db}, group) => ({objectId: group.objectId, latestFeed: latestOf(placedIn(db, group))}),
    pointers: {latestFeed: 'Feed'},
  },

  /** Read with the group that holds it. */
  Feed: {
    asked: [],
    show(context, {objectId}) {
      const feed = rawFeedLight(context, needFeed(context, objectId));
      return {...feed, postedGroups: feed.postedGroups.map(({id}) => id)};
    },
  },

  GroupMember: {
    asked: [],
    show: (context, {objectId, group, user}) => ({objectId, penName: penNameIn(context, group, user)}),
    /** His own name in the group, or one that those who run it give him. */
    save(context, {objectId, user, group}, {penName}) {
      if (context.requireMe().objectId !== user) requireManager(context, group);
      if (!penName.trim() || isTooLong(penName)) fail(403);
      return context.db.update('GroupMember', objectId, {penName});
    },
  },

  /** One's own chats and notices, which clients count here. */
  _Conversation: {
    asked: ['objectId', 'm', 'convType', 'lm', 'sys', 'createdAt', 'updatedAt'],
    rows: ({db, requireMe}) => conversationsOf(db, requireMe().objectId).map(dated),
    show: ({requireMe}, conversation) =>
      isIn(conversation, requireMe().objectId) ? rawConversation(conversation) : fail(403),
  },

  /** A device is signed off after the session has ended: its token is what proves the right. */
  DevicesToken: {
    asked: [],
    exact: ['devicesToken', 'installationId'],
    show: (_, row) => pick(row, ['objectId', 'devicesToken', 'installationId', 'devicesType']),
    remove: true,
  },
};
