import {MOST_MEMBERS} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {rawGroup, rawGroupMember} from '../groups/answers';
import {
  belongingTo,
  changePart,
  isManager,
  leave,
  membership,
  needGroup,
  penNameIn,
  peopleOf,
  ranked,
  requireManager,
  requireOwner,
} from '../groups/members';
import {shownFeeds} from '../groups/placing';
import {byHighest, distinct, pageOf, pageOfGroups} from '../paging';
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
  return byHighest(members, ({user}) => sign * countsOf(context, user)[count]);
}

/** How many articles each has in the group; nobody learns from it who wrote an anonymous one. */
function contributionsIn(db: Database, group: Group): Map<string, number> {
  const counts = new Map<string, number>();
  for (const {creator, anonymousFlag} of shownFeeds(db, group)) {
    if (!anonymousFlag) counts.set(creator, (counts.get(creator) ?? 0) + 1);
  }
  return counts;
}

/** People that there are; groups and the system have accounts too. */
function needPeople(db: Database, ids: string[]): string[] {
  const users = distinct(ids).map(id => db.need('_User', id));
  return users.every(isPerson) ? users.map(({objectId}) => objectId) : fail(403);
}

const answerMembers = (context: Context, members: Member[]) => members.map(member => rawGroupMember(context, member));

/** Makes members of a column of those who aren't. Who just left a class would come back to read its homework. */
function appoint(db: Database, group: Group, ids: string[], part: Parameters<typeof changePart>[3]): Member[] {
  const users = needPeople(db, ids);
  const areMembers = users.every(user => db.first('GroupMember', {user, group: group.objectId}));
  if (group.subType === 'classSite' && !areMembers) fail(101);
  return changePart(db, group, users, part);
}

const makeAdmins = (context: Context, groupId: string, ids: string[]) =>
  appoint(context.db, requireOwner(context, groupId), ids, {isAdmin: true, isEditor: true});

export const groupPeopleFunctions = {
  wexaGetGroupMembers({groupId, page, count = MOST_MEMBERS, adminOnly, editorOnly, sortBy, sortOrder}, context) {
    const {db} = context;
    const all = ranked(db.find('GroupMember', {group: needGroup(db, groupId).objectId}));
    const members = all.filter(({isAdmin, isEditor}) => (!adminOnly || isAdmin) && (!editorOnly || isEditor));
    const genders = members.map(({user}) => db.need('_User', user).gender);
    return {
      membList: pageOf(sorted(context, members, sortBy, sortOrder), {page, count: Math.min(count, MOST_MEMBERS)}).map(
        member => ({membInfo: rawGroupMember(context, member), userInfo: userWithDetail(context, member.user)}),
      ),
      totalCnt: members.length,
      maleCnt: genders.filter(gender => gender === 1).length,
      femaleCnt: genders.filter(gender => gender === 0).length,
    };
  },

  wexaSearchGroupUsers({groupId, searchKey}, context) {
    const {db} = context;
    const wanted = searchKey.trim().toLowerCase();
    const found = ranked(db.find('GroupMember', {group: needGroup(db, groupId).objectId})).filter(({user}) =>
      [penNameIn(context, groupId, user) ?? '', db.need('_User', user).nickname].some(name =>
        name.toLowerCase().includes(wanted),
      ),
    );
    return {data: answerMembers(context, found)};
  },

  wexaFetchGroupSpecialMember({groupId, ...paging}, context) {
    const {db} = context;
    const counts = contributionsIn(db, needGroup(db, groupId));
    const members = ranked(db.find('GroupMember', {group: groupId})).map(({user}) => user);
    const users = distinct([...members, ...peopleOf(db, groupId)]);
    const page = pageOfGroups(users, paging);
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
    const users = belongingTo(db, needGroup(db, groupId));
    const points = new Map(users.map(user => [user, pointsThisMonth(db, user)]));
    const page = pageOfGroups(
      byHighest(users, user => points.get(user)!),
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
    const rows = [...contributionsIn(db, needGroup(db, groupId))].map(([id, count]) => ({id, count}));
    const page = pageOfGroups(
      byHighest(rows, ({count}) => count),
      paging,
    );
    return {
      userIdAndCounts: page,
      users: page.map(({id}) => userWithDetail(context, id)),
      totalCnt: rows.length,
    };
  },

  /** In a class whoever is in it brings others; to a column its managers bring those who run it with them. */
  wexaAddGroupMembers_2({groupId, newMembers, addAsAdmin}, context) {
    const {db} = context;
    const me = context.requireMe();
    const group = needGroup(db, groupId);
    const isClass = group.subType === 'classSite';
    if (isClass && addAsAdmin) requireOwner(context, groupId);
    if (!isManager(db, me, groupId) && !(isClass && membership(db, me, groupId))) fail(403);
    const users = needPeople(
      db,
      newMembers.map(({id}) => id),
    );
    const isNew = (user: string) => !db.first('GroupMember', {user, group: groupId});
    const part = addAsAdmin ? {isAdmin: true, isEditor: true} : {};
    const members = changePart(db, group, users.filter(isNew), part);
    return {members: answerMembers(context, members), group: rawGroup(context, group)};
  },

  wexaRemoveGroupMembers_2({groupId, removedMembs}, context) {
    const {db} = context;
    const me = context.requireMe();
    const users = distinct(removedMembs.map(({userId}) => userId));
    const group = users.every(user => user === me.objectId) ? needGroup(db, groupId) : requireManager(context, groupId);
    const members = users.flatMap(user => db.first('GroupMember', {user, group: groupId}) ?? []);
    if (members.some(({isOwner}) => isOwner)) fail(403);
    for (const {user} of members) leave(db, group, user);
    return {};
  },

  wexaAddGroupAdmin({groupId, newAdmin}, context) {
    const members = makeAdmins(context, groupId, [newAdmin.id]);
    return {group: rawGroup(context, needGroup(context.db, groupId)), members: answerMembers(context, members)};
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
    changePart(
      db,
      group,
      members.map(({user}) => user),
      {isAdmin: false, isEditor: false},
    );
    return {};
  },

  wexaAddGroupEditor({groupId, newEditor}, context) {
    const group = requireManager(context, groupId);
    appoint(context.db, group, [newEditor.id], {isEditor: true});
    return {};
  },

  wexaDeleteGroupEditor({groupId, userId}, context) {
    const group = requireManager(context, groupId);
    const member = context.db.first('GroupMember', {user: userId, group: groupId});
    if (member?.isAdmin) fail(403);
    if (member) changePart(context.db, group, [userId], {isEditor: false});
    return {};
  },
} satisfies Handlers;
