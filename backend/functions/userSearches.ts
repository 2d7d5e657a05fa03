import type {FoundUser} from '@/packages/common/contract/profiles';
import type {ReadContext} from '../context';
import type {Row} from '../database';
import {membership} from '../groups/members';
import {pageOf, sortNewestFirst} from '../paging';
import {isPerson} from '../people/accounts';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

/**
 * Finds users by a part of the nickname and, for signed-in callers, by the whole mobile number. Without a key it
 * returns everybody.
 */
export function findPeople({db, me}: ReadContext, searchKey = ''): Row<'_User'>[] {
  const key = searchKey.trim();
  const isMatch = ({nickname, mobilePhoneNumber}: Row<'_User'>) =>
    nickname.toLowerCase().includes(key.toLowerCase()) || (me !== undefined && mobilePhoneNumber === key);
  return sortNewestFirst(db.find('_User', user => isPerson(user) && isMatch(user)));
}

export const userSearchFunctions = {
  wexaSearchUsers({searchKey, pageIndex, pageSize = 10, fetchType, groupId}, context) {
    const {db} = context;
    const found = findPeople(context, searchKey);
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
    pageOf(findPeople(context, searchKey), {}).map(({objectId}) => userWithDetail(context, objectId)),

  wexaSearchGroupTeachers: ({groupId, searchKey}, context) =>
    findPeople(context, searchKey)
      .filter(user => user.type === 'teacher' && membership(context.db, user, groupId))
      .map(({objectId}) => userWithDetail(context, objectId)),
} satisfies Handlers;
