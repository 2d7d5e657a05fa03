import {type Context, requireSelf} from '../context';
import type {ClassName, Row, Tables} from '../database';
import {fail} from '../errors';
import {changeUser, createDetail} from '../people/accounts';
import {rawUser, rawUserDetail} from '../people/answers';
import {changeDetail, OWN_DETAIL_FIELDS} from '../people/details';
import {pick} from '../pick';

type Fields = Record<string, any>;

/** How clients may use a class through the storage interface; what isn't allowed here is refused. */
export interface DirectClass<C extends ClassName = ClassName> {
  /** Fields that a query may name. */
  asked: string[];
  /** Private ones: a query must know their whole value. */
  exact?: string[];
  /** The row as this caller may see it, with `{objectId}` for what it points to. */
  show(context: Context, row: Row<C>, where: Fields): Fields;
  /** Where these fields point to. */
  pointers?: Record<string, ClassName>;
  create?(context: Context, fields: Fields): Row<C>;
  save?(context: Context, row: Row<C>, fields: Fields): Row<C>;
  remove?: true;
}

const OWN_USER_FIELDS = [
  'username',
  'mobilePhoneNumber',
  'mobilePhoneVerified',
  'email',
  'emailVerified',
  'nickname',
  'avatar',
  'gender',
  'type',
] as const;

const refuseOthers = (fields: Fields, allowed: readonly string[]) => {
  if (Object.keys(fields).some(name => !allowed.includes(name))) fail(403);
};

export const directClasses: {[C in ClassName]?: DirectClass<C>} = {
  _User: {
    asked: ['objectId', 'type', 'nickname', 'gender', 'createdAt', 'updatedAt'],
    exact: ['mobilePhoneNumber', 'username', 'email'],
    /** Who looks for a number learns whether there is an account, and not whose it is. */
    show: (context, user, where) =>
      where.mobilePhoneNumber || where.username || where.email
        ? {objectId: user.objectId, username: user.username}
        : rawUser(context, user.objectId),
    pointers: {detail: 'UserDetail'},
    save(context, user, fields) {
      requireSelf(context, user.objectId);
      refuseOthers(fields, OWN_USER_FIELDS);
      return changeUser(context.db, user, fields);
    },
  },

  UserDetail: {
    asked: ['objectId'],
    show: (context, {objectId}) => rawUserDetail(context, objectId),
    pointers: {group: 'Group'},
    create: ({db}, fields) => createDetail(db, pick(fields as Tables['UserDetail'], OWN_DETAIL_FIELDS)),
    save(context, detail, {userId, ...fields}) {
      requireSelf(context, detail.userId ?? '');
      if (userId && userId !== detail.userId) fail(403);
      refuseOthers(fields, OWN_DETAIL_FIELDS);
      return changeDetail(context.db, detail.objectId, fields);
    },
  },

  /** A device is signed off after the session has ended: its token is what proves the right. */
  DevicesToken: {
    asked: [],
    exact: ['devicesToken', 'installationId'],
    show: (_, row) => pick(row, ['objectId', 'devicesToken', 'installationId', 'devicesType']),
    remove: true,
  },
};
