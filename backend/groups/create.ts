import type {Database, Row, Stored, Tables} from '../database';
import {newId} from '../ids';
import {createUser} from '../people/accounts';
import {addMembers} from './members';
import './rows';

type Fields = Omit<Tables['Group'], 'abstUser' | 'tags'> & {tags?: string[]} & Partial<Stored>;

/** Creates a group, with an account of its own (`abstUser`) and its creator as owner. */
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
  addMembers(db, group, [creator], {isOwner: true, isAdmin: true, isEditor: true}, createdAt);
  return group;
}
