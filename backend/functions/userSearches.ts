import type {FoundUser} from '@/packages/common/contract/profiles';
import type {Database, Row} from '../database';
import {membership} from '../groups/members';
import {newestFirst, pageOf} from '../paging';
import {isPerson} from '../people/accounts';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

/** People by a part of their names or their whole number; without a key everybody. */
export function findPeople(db: Database, searchKey = ''): Row<'_User'>[] {
  const wanted = searchKey.trim().toLowerCase();
  return newestFirst(
    db.find(
      '_User',
      user =>
        isPerson(user) && (user.nickname.toLowerCase().includes(wanted) || user.mobilePhoneNumber === searchKey.trim()),
    ),
  );
}

export const userSearchFunctions = {
  wexaSearchUsers({searchKey, pageIndex, pageSize = 10, fetchType, groupId}, context) {
    const {db} = context;
    const found = findPeople(db, searchKey);
    const isBasic = fetchType === 'basic';
    const page = isBasic ? (pageIndex ?? 1) - 1 : pageIndex;
    const userList = pageOf(found, {page, pageSize}).map((user): FoundUser => {
      const member = groupId ? membership(db, user, groupId) : undefined;
      return {
        ...userWithDetail(context, user.objectId),
        id: user.objectId,
        ...(groupId && {isAdmin: Boolean(member?.isAdmin), isOwner: Boolean(member?.isOwner)}),
      };
    });
    return isBasic ? {userList, totalCnt: found.length} : userList;
  },

  wexaSearchPlatformUsers: ({searchKey}, context) =>
    pageOf(findPeople(context.db, searchKey), {}).map(({objectId}) => userWithDetail(context, objectId)),

  wexaSearchGroupTeachers: ({groupId, searchKey}, context) =>
    findPeople(context.db, searchKey)
      .filter(user => user.type === 'teacher' && membership(context.db, user, groupId))
      .map(({objectId}) => userWithDetail(context, objectId)),
} satisfies Handlers;
