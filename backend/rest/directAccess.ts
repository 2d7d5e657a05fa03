import {type Context, requireSelf} from '../context';
import type {Row, TableName} from '../database';
import {fail} from '../errors';
import {penNameIn, requireManager} from '../groups/members';
import {placementsInGroup} from '../groups/placements';
import {latestFeedPointers} from '../groups/responses';
import {changeUser, createDetail} from '../people/accounts';
import {changeDetail, EDITABLE_DETAIL_FIELDS} from '../people/details';
import {isNicknameTooLong} from '../people/nicknames';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {conversationsOf, isParticipant, rawConversation, withLastMessageTime} from '../realtime/conversations';
import type {DirectWrites} from '../validation/requestTypes';
import {requireFeed} from '../writing/access';
import {rawFeedLight} from '../writing/responses';
import {rawUserDetail} from '../writing/userDetails';

type Fields = Record<string, any>;

type Written<C> = C extends keyof DirectWrites ? DirectWrites[C] : never;

/** How clients may use a class without a cloud function. Everything else is refused. */
export interface DirectAccess<C extends TableName = any> {
  /** The fields that a query may contain. */
  queryFields: string[];
  /** The rows that this caller may find; all by default. */
  rows?(context: Context): Row<C>[];
  /** Private fields, of which a query must contain the whole value. */
  exactQueryFields?: string[];
  /** The fields that this caller may see, with `{objectId}` for each pointer. */
  show(context: Context, row: Row<C>, where: Fields): Fields;
  pointers?: Record<string, TableName>;
  // `validateRequest` checks the fields. A class that isn't in `DirectWrites` can't be written.
  create?(context: Context, fields: Written<C>): Row<C>;
  save?(context: Context, row: Row<C>, fields: Written<C>): Row<C>;
  remove?: true;
}

export const directAccess: {[C in TableName]?: DirectAccess<C>} = {
  _User: {
    queryFields: ['objectId', 'type', 'nickname', 'gender', 'createdAt', 'updatedAt'],
    exactQueryFields: ['mobilePhoneNumber', 'username', 'email'],
    /** A search by number, name or e-mail only tells whether an account exists: its id would reveal the owner. */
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
    queryFields: ['objectId'],
    show: (context, {objectId}) => rawUserDetail(context, objectId),
    pointers: {group: 'Group'},
    create: ({db}, fields) => createDetail(db, pick(fields, EDITABLE_DETAIL_FIELDS)),
    save(context, detail, {userId, ...fields}) {
      requireSelf(context, detail.userId ?? '');
      if (userId && userId !== detail.userId) fail(403);
      return changeDetail(context.db, detail.objectId, fields);
    },
  },

  Group: {
    queryFields: ['objectId'],
    show: ({db}, group) => ({objectId: group.objectId, latestFeed: latestFeedPointers(placementsInGroup(db, group))}),
    pointers: {latestFeed: 'Feed'},
  },

  /** Can't be searched, only read by id or as the `latestFeed` of a group. */
  Feed: {
    queryFields: [],
    show(context, {objectId}) {
      const feed = rawFeedLight(context, requireFeed(context, objectId));
      return {...feed, postedGroups: feed.postedGroups.map(({id}) => id)};
    },
  },

  GroupMember: {
    queryFields: [],
    show: (context, {objectId, group, user}) => ({objectId, penName: penNameIn(context, group, user)}),
    /** Members may change their own name in the group, managers that of anybody. */
    save(context, {objectId, user, group}, {penName}) {
      if (context.requireMe().objectId !== user) requireManager(context, group);
      if (!penName.trim() || isNicknameTooLong(penName)) fail(403);
      return context.db.update('GroupMember', objectId, {penName});
    },
  },

  /** The caller's own chats and notices. Clients use this class only to count them. */
  _Conversation: {
    queryFields: ['objectId', 'm', 'convType', 'lm', 'sys', 'createdAt', 'updatedAt'],
    rows: ({db, requireMe}) => conversationsOf(db, requireMe().objectId).map(withLastMessageTime),
    show: ({requireMe}, conversation) =>
      isParticipant(conversation, requireMe().objectId) ? rawConversation(conversation) : fail(403),
  },

  /** Clients delete a device after signing out, when there is no session: knowing the device's token is enough. */
  DevicesToken: {
    queryFields: [],
    exactQueryFields: ['devicesToken', 'installationId'],
    show: (_, row) => pick(row, ['objectId', 'devicesToken', 'installationId', 'devicesType']),
    remove: true,
  },
};
