import {type Context, requireSelf} from '../context';
import type {Database, Row} from '../database';
import {requestsTo} from '../groups/applications';
import {membership, removeMember, requireGroup, requireManager, sortMembers} from '../groups/members';
import {monthlyStatsOf} from '../groups/mostActive';
import {rawGroup, rawGroupMember, rawNotice} from '../groups/responses';
import {groupLink, userLink} from '../links';
import {notifyOfGroupEvent} from '../notices/notices';
import {pageOf, pageWithMinSize, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;
type Member = Row<'GroupMember'>;

function follow(context: Context, group: Group, user: Row<'_User'>) {
  const {db} = context;
  const row = {group: group.objectId, user: user.objectId};
  if (db.first('GroupFollow', row)) return;
  db.create('GroupFollow', row);
  notifyOfGroupEvent(context, group, 'GROUP_FOLLOWED', [userLink(user), '关注了', groupLink(group)], {
    to: [group.creator],
  });
}

/** Ends the user's follow and membership. Returns true if the user remains a member, as an administrator or editor. */
function unfollow(db: Database, group: Group, user: string): boolean {
  const row = {user, group: group.objectId};
  const followed = db.first('GroupFollow', row);
  if (followed) db.remove('GroupFollow', followed.objectId);
  const member = db.first('GroupMember', row);
  if (!member) return false;
  if (member.isAdmin || member.isEditor) return true;
  removeMember(db, group, user);
  return false;
}

/** Returns the users who are to leave: the caller if `users` is empty. Only managers can remove other users. */
function requireMayRemove(context: Context, group: string, users: string[]): string[] {
  const me = context.requireMe();
  if (!users.length) return [me.objectId];
  if (users.some(user => user !== me.objectId)) requireManager(context, group);
  return users;
}

const groupsIn = (db: Database, rows: {group: string}[]): Group[] =>
  db.getAll(
    'Group',
    rows.map(({group}) => group),
  );

const followed = (db: Database, user: string, type: Group['subType']): Group[] =>
  groupsIn(db, sortNewestFirst(db.find('GroupFollow', {user}))).filter(({subType}) => subType === type);

/** Which members see a group in the list of their own groups, by type of group. For other types, all members do. */
const IS_OWN_GROUP: {[type in Group['subType']]?: (member: Member) => boolean} = {
  interest: ({isOwner, isEditor}) => isOwner || isEditor,
  plate: ({isAdmin}) => isAdmin,
  activity: ({isOwner}) => isOwner,
};

/** The types of groups that are ranked by the activity of their members. */
const RANKED_TYPES: Group['subType'][] = ['campus', 'classSite'];

export const groupFunctions = {
  wexaGetGroupInfo_2({groupId, adminOnly}, context) {
    const {db, me} = context;
    const group = requireGroup(db, groupId);
    const own = membership(db, me, groupId);
    const members = sortMembers(db.find('GroupMember', {group: groupId}));
    const shown = adminOnly ? members.filter(member => member.isAdmin || member === own) : members;
    return {
      ...rawGroup(context, group),
      ...(RANKED_TYPES.includes(group.subType) && {statData: {monthly: monthlyStatsOf(db, group)}}),
      members: shown.map(member => {
        const user = rawUser(context, member.user);
        const userDetail = rawUserDetail(context, user.detail.objectId);
        return {...rawGroupMember(context, member), user, userDetail};
      }),
      notices: sortNewestFirst(db.find('GroupNotice', {group: groupId})).map(notice => rawNotice(db, notice)),
      isOwner: Boolean(own?.isOwner),
      isAdmin: Boolean(own?.isAdmin),
      isEditor: Boolean(own?.isEditor),
      isMember: Boolean(own),
    };
  },

  wexaFetchGroupsByIdList: ({groupIds}, context) =>
    context.db.getAll('Group', groupIds).map(group => rawGroup(context, group)),

  wexaFetchUserGroupsByType({userId, groupType}, context) {
    const {db} = context;
    const members = db.find('GroupMember', {user: userId}).filter(IS_OWN_GROUP[groupType] ?? (() => true));
    const groups = groupsIn(db, members);
    return sortNewestFirst(groups.filter(({subType}) => subType === groupType)).map(group => rawGroup(context, group));
  },

  wexaFetchFollowedGroupsByType: ({userId, groupType, ...paging}, context) =>
    pageWithMinSize(followed(context.db, userId, groupType), paging).map(group => rawGroup(context, group)),

  wexaFetchFollowedGroupIdsByType: ({userId, groupType, count = 1000}, {db}) =>
    pageOf(followed(db, userId, groupType), {count}).map(({objectId}) => objectId),

  wexaFollowGroup({followeeInfo: {groupId}}, context) {
    const me = context.requireMe();
    follow(context, requireGroup(context.db, groupId), me);
    return {};
  },

  wexaUnfollowGroup({followerInfo, followeeInfo: {groupId}}, context) {
    const group = requireGroup(context.db, groupId);
    const [user] = requireMayRemove(context, groupId, [followerInfo.id]);
    return {isAdmin: unfollow(context.db, group, user)};
  },

  wexaFollowGroupByGroupId({groupId, followerList}, context) {
    const me = context.requireMe();
    const group = requireGroup(context.db, groupId);
    for (const {id} of followerList) requireSelf(context, id);
    follow(context, group, me);
    return {};
  },

  wexaUnfollowGroupByGroupId({groupId, followerList}, context) {
    const group = requireGroup(context.db, groupId);
    const users = followerList.map(({id}) => id);
    for (const user of requireMayRemove(context, groupId, users)) unfollow(context.db, group, user);
    return {};
  },

  wexaFetchGroupWhichCanManage({userId, type}, context) {
    const {db} = context;
    const memberships = db.find('GroupMember', {user: requireSelf(context, userId).objectId, isAdmin: true});
    const groups = groupsIn(db, memberships).filter(({subType}) => subType === 'plate' || subType === 'interest');
    const rows = groups.map(group => ({
      group,
      verifingCount: requestsTo(db, group, {applyStatus: 'approving'}).length,
    }));
    return {
      data:
        type === 'onlyTotalNumber'
          ? rows.reduce((total, {verifingCount}) => total + verifingCount, 0)
          : rows.map(({group, verifingCount}) => ({...rawGroup(context, group), verifingCount})),
      isShowButton: groups.length > 0,
    };
  },
} satisfies Handlers;
