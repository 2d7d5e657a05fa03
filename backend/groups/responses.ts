import type {
  FoundGroup,
  GroupCounts,
  RawGroup,
  RawGroupMember,
  RawNotice,
} from '@/packages/common/contract/groupShapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {isUndecided, joinRequestOf} from './applications';
import {isInside, memberIdsOf, membersAndFollowersOf, penNameIn, requireGroup} from './members';
import {listedFeedsBy, listedPlacements, placementsInGroup} from './placements';

type Group = Row<'Group'>;

const LATEST_FEED_COUNT = 10;

export const latestFeedPointers = (placed: Row<'Status'>[]) =>
  placed.slice(0, LATEST_FEED_COUNT).map(({content}) => ({objectId: content}));

/** A group in the form that responses contain. */
export function rawGroup(reader: ReadContext, group: Group): RawGroup {
  const {db} = reader;
  const {objectId, abstUser, subType, inviteCode} = group;
  const placed = placementsInGroup(db, group);
  return {
    ...pick(group, [...COMMON_FIELDS, ...TYPE_FIELDS[subType]]),
    objectId,
    id: objectId,
    type: 'public',
    subType,
    abstUser,
    adminRole: `admins-${objectId}`,
    membRole: `members-${objectId}`,
    bannerImg: group.bannerImg ?? '',
    bannerImgWeb: group.bannerImg ?? '',
    creator: rawUser(reader, group.creator),
    contributeTime: placed[0]?.createdAt,
    latestFeed: latestFeedPointers(placed).map(({objectId}) => ({objectId, id: objectId})),
    ...countsOf(db, group, listedPlacements(db, group, placed)),
    // whoever knows the code of a class can join it, so only members get the code
    ...(inviteCode && isInside(reader, objectId) && {inviteCode}),
    ...(subType === 'campus' && {
      classSiteCnt: db.count('Group', {schoolCode: group.schoolCode, subType: 'classSite'}),
    }),
  } as RawGroup;
}

const COMMON_FIELDS = [
  'name',
  'desc',
  'status',
  'tags',
  'coverImage',
  'backgroundCover',
  'createdAt',
  'updatedAt',
] as const satisfies (keyof Group)[];

/** The fields that a response contains in addition to `COMMON_FIELDS`, by type of group. */
const TYPE_FIELDS: Record<Group['subType'], (keyof Group)[]> = {
  classSite: ['campus', 'schoolCode', 'grade', 'classNo', 'siteStarMem'],
  campus: ['schoolCode'],
  interest: ['relativePlate', 'preferAuditTime', 'columnType'],
  activity: ['startTime', 'endTime', 'activityType'],
  plate: [],
  event: [],
};

function countsOf(db: Database, group: Group, placed: Row<'Status'>[]): GroupCounts {
  const {objectId, subType} = group;
  // followers of a column count as members
  const people = subType === 'interest' ? membersAndFollowersOf(db, objectId) : memberIdsOf(db, group);
  const genders = people.map(user => db.get('_User', user)?.gender);
  const authors = new Set(placed.map(({content}) => db.get('Feed', content)?.creator));
  return {
    articCnt: placed.length,
    articleCnt: placed.length,
    memberCnt: people.length,
    maleCnt: genders.filter(gender => gender === 1).length,
    femaleCnt: genders.filter(gender => gender === 0).length,
    adminCnt: db.count('GroupMember', {group: objectId, isAdmin: true}),
    joinCnt: authors.size,
    followerCount: db.count('GroupFollow', {group: objectId}),
    commentCount: db.count('Comment', {rootId: objectId}),
    directCommentCount: db.count('Comment', {parentId: objectId}),
    totalCommentCount: db.count('Comment', {rootId: objectId}),
  };
}

/** A group found by a search, with `creatorId` instead of `creator`. */
export function rawFoundGroup(reader: ReadContext, group: Group): FoundGroup {
  const {creator, ...shown} = rawGroup(reader, group);
  const {db, me} = reader;
  const isAsked = Boolean(me) && isUndecided(db, joinRequestOf(db, group.objectId, me!.objectId));
  return {
    ...shown,
    creatorId: creator.objectId,
    followCnt: shown.followerCount,
    ...(isAsked && {applyStatus: 'approving'}),
  };
}

export function rawGroupMember(reader: ReadContext, member: Row<'GroupMember'>): RawGroupMember {
  const {db} = reader;
  const {user, group, ...fields} = member;
  const written = listedFeedsBy(db, user, requireGroup(db, group)).filter(({anonymousFlag}) => !anonymousFlag);
  const articles = written.filter(({feedType}) => feedType === 'article');
  return {
    ...fields,
    penName: penNameIn(reader, group, user),
    user: {objectId: user},
    contributeCnt: written.length,
    contributeArticleCnt: articles.length,
    contributeTopicCnt: written.length - articles.length,
  };
}

export function rawNotice(db: Database, {creator, ...notice}: Row<'GroupNotice'>): RawNotice {
  const {nickname} = db.getOrThrow('_User', creator);
  return {...pick(notice, ['objectId', 'title', 'content', 'createdAt']), creator: {objectId: creator, nickname}};
}
