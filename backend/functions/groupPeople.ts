import {MAX_MEMBERS_PER_PAGE} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {
  isManager,
  memberIdsOf,
  membersAndFollowersOf,
  membership,
  penNameIn,
  removeMember,
  requireGroup,
  requireManager,
  requireOwner,
  sortMembers,
  updateMembership,
} from '../groups/members';
import {listedFeeds} from '../groups/placements';
import {rawGroup, rawGroupMember} from '../groups/responses';
import {distinct, pageOf, pageWithMinSize, sortHighestFirst} from '../paging';
import {isPerson} from '../people/accounts';
import {pointsThisMonth} from '../people/points';
import {countsOf, userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;
type Member = Row<'GroupMember'>;

const SORTED_BY: {[name: string]: 'articleCnt' | 'wordCnt' | 'likeDegree'} = {
  articleCnt: 'articleCnt',
  wordCnt: 'wordCnt',
  likeDegree: 'likeDegree',
};

function sorted(context: Context, members: Member[], sortBy = '', sortOrder?: string): Member[] {
  const count = SORTED_BY[sortBy];
  if (!count) return members;
  const sign = sortOrder === 'asc' ? -1 : 1;
  return sortHighestFirst(members, ({user}) => sign * countsOf(context, user)[count]);
}

/** The number of articles in the group by author, without anonymous ones. */
function contributionsIn(db: Database, group: Group): Map<string, number> {
  const counts = new Map<string, number>();
  for (const {creator, anonymousFlag} of listedFeeds(db, group)) {
    if (!anonymousFlag) counts.set(creator, (counts.get(creator) ?? 0) + 1);
  }
  return counts;
}

/** Returns the ids of existing users; refuses the accounts of groups and of the system. */
function requirePeople(db: Database, ids: string[]): string[] {
  const users = distinct(ids).map(id => db.getOrThrow('_User', id));
  return users.every(isPerson) ? users.map(({objectId}) => objectId) : fail(403);
}

const rawGroupMembers = (context: Context, members: Member[]) => members.map(member => rawGroupMember(context, member));

/** Gives users a role. In a class only members can get one: otherwise a former member could read homework again. */
function giveRole(db: Database, group: Group, ids: string[], role: Parameters<typeof updateMembership>[3]): Member[] {
  const users = requirePeople(db, ids);
  const areMembers = users.every(user => db.first('GroupMember', {user, group: group.objectId}));
  if (group.subType === 'classSite' && !areMembers) fail(101);
  return updateMembership(db, group, users, role);
}

const makeAdmins = (context: Context, groupId: string, ids: string[]) =>
  giveRole(context.db, requireOwner(context, groupId), ids, {isAdmin: true, isEditor: true});

export const groupPeopleFunctions = {
  wexaGetGroupMembers(
    {groupId, page, count = MAX_MEMBERS_PER_PAGE, adminOnly, editorOnly, sortBy, sortOrder},
    context,
  ) {
    const {db} = context;
    const all = sortMembers(db.find('GroupMember', {group: requireGroup(db, groupId).objectId}));
    const members = all.filter(({isAdmin, isEditor}) => (!adminOnly || isAdmin) && (!editorOnly || isEditor));
    const genders = members.map(({user}) => db.getOrThrow('_User', user).gender);
    return {
      membList: pageOf(sorted(context, members, sortBy, sortOrder), {
        page,
        count: Math.min(count, MAX_MEMBERS_PER_PAGE),
      }).map(member => ({membInfo: rawGroupMember(context, member), userInfo: userWithDetail(context, member.user)})),
      totalCnt: members.length,
      maleCnt: genders.filter(gender => gender === 1).length,
      femaleCnt: genders.filter(gender => gender === 0).length,
    };
  },

  wexaSearchGroupUsers({groupId, searchKey}, context) {
    const {db} = context;
    const wanted = searchKey.trim().toLowerCase();
    const found = sortMembers(db.find('GroupMember', {group: requireGroup(db, groupId).objectId})).filter(({user}) =>
      [penNameIn(context, groupId, user) ?? '', db.getOrThrow('_User', user).nickname].some(name =>
        name.toLowerCase().includes(wanted),
      ),
    );
    return {data: rawGroupMembers(context, found)};
  },

  wexaFetchGroupSpecialMember({groupId, ...paging}, context) {
    const {db} = context;
    const counts = contributionsIn(db, requireGroup(db, groupId));
    const members = sortMembers(db.find('GroupMember', {group: groupId})).map(({user}) => user);
    const users = distinct([...members, ...membersAndFollowersOf(db, groupId)]);
    const page = pageWithMinSize(users, paging);
    return {
      datas: page.map(user => {
        const member = db.first('GroupMember', {user, group: groupId});
        return {...userWithDetail(context, user), ...(member && {groupMember: rawGroupMember(context, member)})};
      }),
      contributeCnts: Object.fromEntries(page.map(user => [user, counts.get(user) ?? 0])),
      totalCnt: users.length,
    };
  },

  wexaFetchSchoolfellow({groupId, ...paging}, context) {
    const {db} = context;
    const users = memberIdsOf(db, requireGroup(db, groupId));
    const points = new Map(users.map(user => [user, pointsThisMonth(db, user)]));
    const page = pageWithMinSize(
      sortHighestFirst(users, user => points.get(user)!),
      paging,
    );
    return {
      datas: page.map(userId => ({userId, user: userWithDetail(context, userId)})),
      rankValue: Object.fromEntries(page.map(user => [user, points.get(user)!])),
      totalCnt: users.length,
    };
  },

  wexaFetchGroupPublishUserList({groupId, period: _period, ...paging}, context) {
    const {db} = context;
    const rows = [...contributionsIn(db, requireGroup(db, groupId))].map(([id, count]) => ({id, count}));
    const page = pageWithMinSize(
      sortHighestFirst(rows, ({count}) => count),
      paging,
    );
    return {
      userIdAndCounts: page,
      users: page.map(({id}) => userWithDetail(context, id)),
      totalCnt: rows.length,
    };
  },

  /** In a class any member may add others, in other groups only a manager. */
  wexaAddGroupMembers_2({groupId, newMembers, addAsAdmin}, context) {
    const {db} = context;
    const me = context.requireMe();
    const group = requireGroup(db, groupId);
    const isClass = group.subType === 'classSite';
    if (isClass && addAsAdmin) requireOwner(context, groupId);
    if (!isManager(db, me, groupId) && !(isClass && membership(db, me, groupId))) fail(403);
    const users = requirePeople(
      db,
      newMembers.map(({id}) => id),
    );
    const isNew = (user: string) => !db.first('GroupMember', {user, group: groupId});
    const role = addAsAdmin ? {isAdmin: true, isEditor: true} : {};
    const members = updateMembership(db, group, users.filter(isNew), role);
    return {members: rawGroupMembers(context, members), group: rawGroup(context, group)};
  },

  wexaRemoveGroupMembers_2({groupId, removedMembs}, context) {
    const {db} = context;
    const me = context.requireMe();
    const users = distinct(removedMembs.map(({userId}) => userId));
    const group = users.every(user => user === me.objectId)
      ? requireGroup(db, groupId)
      : requireManager(context, groupId);
    const members = users.flatMap(user => db.first('GroupMember', {user, group: groupId}) ?? []);
    if (members.some(({isOwner}) => isOwner)) fail(403);
    for (const {user} of members) removeMember(db, group, user);
    return {};
  },

  wexaAddGroupAdmin({groupId, newAdmin}, context) {
    const members = makeAdmins(context, groupId, [newAdmin.id]);
    return {group: rawGroup(context, requireGroup(context.db, groupId)), members: rawGroupMembers(context, members)};
  },

  wexaAddGroupAdmins({groupId, userIds}, context) {
    makeAdmins(context, groupId, userIds);
    return {};
  },

  wexaDeleteGroupAdmins({groupId, userIds}, context) {
    const {db} = context;
    const group = requireOwner(context, groupId);
    const members = userIds.flatMap(user => db.first('GroupMember', {user, group: groupId}) ?? []);
    if (members.some(({isOwner}) => isOwner)) fail(403);
    updateMembership(
      db,
      group,
      members.map(({user}) => user),
      {isAdmin: false, isEditor: false},
    );
    return {};
  },

  wexaAddGroupEditor({groupId, newEditor}, context) {
    const group = requireManager(context, groupId);
    giveRole(context.db, group, [newEditor.id], {isEditor: true});
    return {};
  },

  wexaDeleteGroupEditor({groupId, userId}, context) {
    const group = requireManager(context, groupId);
    const member = context.db.first('GroupMember', {user: userId, group: groupId});
    if (member?.isAdmin) fail(403);
    if (member) updateMembership(context.db, group, [userId], {isEditor: false});
    return {};
  },
} satisfies Handlers;
