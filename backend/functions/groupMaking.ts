import type {GroupSettings} from '@/packages/common/contract/groupPeople';
import {INVITE_CODE_LENGTHS, INVITE_RESULTS} from '@/packages/common/contract/invites';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {createGroup} from '../groups/create';
import {
  copySchoolToDetail,
  membership,
  requireGroup,
  requireManager,
  requireOwner,
  updateMembership,
} from '../groups/members';
import {listedFeeds} from '../groups/placements';
import {rawGroup, rawGroupMember} from '../groups/responses';
import {distinct} from '../paging';
import {changeDetail} from '../people/details';
import {limitGuesses} from '../people/guessLimit';
import {newInviteCode} from '../people/inviteCodes';
import {isNewcomer, rewardInvite} from '../people/invites';
import {normalizedNickname} from '../people/nicknames';
import {pick} from '../pick';
import {feedCounts} from '../writing/counts';
import {removeGroup} from '../writing/removal';
import type {Handlers} from './handlers';

const NAME_TAKEN = 202;

const SETTINGS = [
  'name',
  'desc',
  'coverImage',
  'tags',
  'relativePlate',
  'status',
  'preferAuditTime',
  'campus',
  'schoolCode',
  'grade',
  'classNo',
] as const satisfies (keyof GroupSettings)[];

const newClassCode = (db: Database) =>
  newInviteCode(INVITE_CODE_LENGTHS.classSite, inviteCode => !!db.first('Group', {inviteCode}));

type GroupIdentity = Pick<Row<'Group'>, 'subType' | 'name' | 'campus' | 'schoolCode'>;

/** Names must be unique among columns, and among the classes of a school. Names that look the same count as equal. */
function requireName(db: Database, {subType, name, schoolCode}: GroupIdentity, own?: string) {
  const wanted = normalizedNickname(name);
  if (!wanted) fail(403);
  const isTaken = db
    .find('Group', {subType})
    .filter(other => subType !== 'classSite' || other.schoolCode === schoolCode)
    .some(other => other.objectId !== own && normalizedNickname(other.name) === wanted);
  if (isTaken) fail(NAME_TAKEN, '该名称已被使用');
}

/** Name and code must belong to the same school. Otherwise a class could pass for a class of another school. */
function requireSchool(db: Database, {campus: name, schoolCode: code}: GroupIdentity) {
  if ((name || code) && !db.first('School', {code, name})) fail(403);
}

/** Checks only what has changed: older groups may have equal names. */
function requireValidIdentity(db: Database, identity: GroupIdentity, before?: Row<'Group'>) {
  const isNew = (...fields: (keyof GroupIdentity)[]) => fields.some(field => identity[field] !== before?.[field]);
  if (isNew('campus', 'schoolCode')) requireSchool(db, identity);
  if (isNew('name', 'schoolCode')) requireName(db, identity, before?.objectId);
}

const SELECTABLE_STATUS = ['recognized', 'unrecognized'];

/**
 * For a column, `status` says whether it accepts contributions, which its managers decide. For a class or a school it
 * says whether the platform has certified it.
 */
const mayChangeStatus = ({me}: Context, {subType, status}: Row<'Group'>, wanted?: string) =>
  (subType === 'interest' || me?.editorRole === 'SuperAdmin') &&
  [status, wanted].every(one => SELECTABLE_STATUS.includes(one ?? ''));

const classWithCode = (context: Context, inviteCode: string) =>
  inviteCode ? limitGuesses(context, () => context.db.first('Group', {inviteCode})) : undefined;

export const groupMakingFunctions = {
  wexaCreateGroup_2({groupInfo}, context) {
    const {db} = context;
    const me = context.requireMe();
    const {subType, name, desc = ''} = groupInfo;
    requireValidIdentity(db, groupInfo);
    const isClass = subType === 'classSite';
    const group = createGroup(db, {
      ...pick(groupInfo, SETTINGS),
      subType,
      name,
      desc,
      status: isClass ? 'unrecognized' : 'unallow',
      ...(isClass && {inviteCode: newClassCode(db)}),
      creator: me.objectId,
    });
    return rawGroup(context, group);
  },

  wexaUpdateGroupInfos({groupId, groupInfo}, context) {
    const {db} = context;
    const group = requireManager(context, groupId);
    const {status = group.status} = groupInfo;
    if (status !== group.status && !mayChangeStatus(context, group, status)) fail(403);
    const settings = pick(groupInfo, SETTINGS);
    requireValidIdentity(db, {...group, ...settings}, group);
    return rawGroup(context, db.update('Group', groupId, settings));
  },

  wexaDeleteGroup_2({groupId}, context) {
    removeGroup(context.db, requireOwner(context, groupId));
    return {};
  },

  wexaFetchUserAndGroupMixedInfo: ({groupId}, {db}) => {
    requireGroup(db, groupId);
    return {};
  },

  wexaFetchGroupSpecialNumber({groupId}, {db}) {
    const feeds = listedFeeds(db, requireGroup(db, groupId));
    const socialCnt = feeds.reduce((total, feed) => total + feedCounts(db, feed).totalSocialCount, 0);
    return {data: {id: groupId, pubCnt: feeds.length, socialCnt}};
  },

  wexaTopGroup({groupIds}, {db, requireMe}) {
    const user = requireMe().objectId;
    for (const group of distinct(groupIds.map(id => requireGroup(db, id).objectId))) {
      if (!db.first('GroupPin', {user, group})) db.create('GroupPin', {user, group});
    }
    return {};
  },

  wexaUnTopGroup({groupIds}, {db, requireMe}) {
    const user = requireMe().objectId;
    for (const group of groupIds) db.removeAll('GroupPin', {user, group});
    return {};
  },

  wexaVerifyInviteCode({inviteCode, groupType}, context) {
    const isOfUser = !groupType && Boolean(inviteCode) && context.db.first('UserDetail', {inviteCode}) !== undefined;
    return {isValid: isOfUser || classWithCode(context, inviteCode) !== undefined};
  },

  wexaJoinGroupViaInviteCode({inviteCode, resetClassNo}, context) {
    const {db} = context;
    const me = context.requireMe();
    const group = classWithCode(context, inviteCode);
    if (!group) return {inviteCodeStatus: INVITE_RESULTS.noSuchCode};
    const isIn = membership(db, me, group.objectId) !== undefined;
    const joined = isIn ? [] : updateMembership(db, group, [me.objectId], {});
    const invited = me.objectId;
    // a new user who joins with the code of a class counts as invited by the class's creator
    const isInvited = joined.length > 0 && isNewcomer(me) && !db.first('Invite', {invited});
    if (isInvited) db.create('Invite', {inviter: group.creator, invited, code: inviteCode, status: 'registed'});
    if (resetClassNo) {
      copySchoolToDetail(db, group, me.detail);
      // keep a grade that the user has chosen, like 初二: it can be more precise than that of the class
      const grade = db.getOrThrow('UserDetail', me.detail).grade || group.grade;
      changeDetail(db, me.detail, {...pick(group, ['classNo']), grade});
    } else if (isInvited) rewardInvite(db, invited);
    const isRewarded = isInvited && db.first('Invite', {invited})?.status === 'info_completed';
    const {memberBefore, rewarded, joined: entered} = INVITE_RESULTS;
    return {
      inviteCodeStatus: isIn ? memberBefore : isRewarded ? rewarded : entered,
      group: rawGroup(context, group),
      members: joined.map(member => rawGroupMember(context, member)),
    };
  },
} satisfies Handlers;
