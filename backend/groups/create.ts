import type {Database, Row, Stored, Tables} from '../database';
import {newId} from '../ids';
import {createUser} from '../people/accounts';
import './rows';

type Fields = Omit<Tables['Group'], 'abstUser' | 'tags'> & {tags?: string[]} & Partial<Stored>;

/** A group with its own account; the one who makes it owns it. */
export function createGroup(db: Database, {objectId = newId(), ...fields}: Fields): Row<'Group'> {
  const {name, coverImage, creator, createdAt} = fields;
  const account = createUser(db, {
    username: `group-${objectId}`,
    nickname: name,
    type: 'abstract',
    avatar: coverImage,
    ...(createdAt && {createdAt}),
  });
  const group = db.create('Group', {tags: [], ...fields, objectId, abstUser: account.objectId});
  join(db, group, creator, {isOwner: true, isAdmin: true, isEditor: true}, createdAt);
  return group;
}

const PLAIN = {isOwner: false, isAdmin: false, isEditor: false};

/** Makes somebody a member; his detail lists the groups that he runs and the classes that he belongs to. */
export function join(
  db: Database,
  {objectId: group, subType}: Row<'Group'>,
  user: string,
  part: Partial<typeof PLAIN> = {},
  createdAt?: string,
) {
  if (db.first('GroupMember', {user, group})) return;
  db.create('GroupMember', {group, user, ...PLAIN, ...part, ...(createdAt && {createdAt})});
  if (!part.isEditor && subType !== 'classSite') return;
  const {detail} = db.need('_User', user);
  db.update('UserDetail', detail, {group: [...db.need('UserDetail', detail).group, group]});
}
