import type {RawUser, RawUserDetail, UserCounts, UserWithDetail} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';

type Reader = Pick<Context, 'db' | 'me'>;

/** A person as the caller may see him; what is private goes to himself only. */
export function rawUser({db, me}: Reader, userId: string): RawUser {
  const user = db.need('_User', userId);
  const {objectId, nickname, avatar, gender, type, createdAt, detail} = user;
  const shown = {objectId, nickname, avatar, gender, type, createdAt, detail: {objectId: detail}};
  return objectId === me?.objectId ? {...shown, ...privateFields(user)} : shown;
}

const privateFields = ({username, mobilePhoneNumber, mobilePhoneVerified, email, emailVerified}: Row<'_User'>) => ({
  username,
  mobilePhoneNumber,
  mobilePhoneVerified: Boolean(mobilePhoneVerified),
  email,
  emailVerified: Boolean(emailVerified),
});

export function rawUserDetail({db, me}: Reader, detailId: string): RawUserDetail {
  const {
    inviteCode,
    lastReadTime,
    group,
    userId = '',
    updatedAt,
    createdAt,
    ...fields
  } = db.need('UserDetail', detailId);
  return {
    ...fields,
    userId,
    group: group.map(objectId => ({objectId})),
    ...countsOf(db, userId),
    ...(userId === me?.objectId && {inviteCode, lastReadTime}),
  };
}

export function userWithDetail(reader: Reader, userId: string): UserWithDetail {
  const user = rawUser(reader, userId);
  return {...user, detail: rawUserDetail(reader, user.detail.objectId)};
}

/** What each count counts; without an entry there is nothing of that kind, so 0. */
const counters: {[name in keyof UserCounts]?: (db: Database, userId: string) => number} = {
  followerCnt: (db, followee) => db.count('Follow', {followee}),
  followeeCnt: (db, follower) => db.count('Follow', {follower}),
};

const COUNTS: (keyof UserCounts)[] = [
  'articleCnt',
  'wordCnt',
  'reviewCnt',
  'reviewWordCount',
  'likeCnt',
  'likeDegree',
  'followerCnt',
  'followeeCnt',
  'followGroupCnt',
  'groupCnt',
  'feedFavCnt',
  'totalCommentCnt',
  'cumulativePoint',
  'availablePoint',
];

const countsOf = (db: Database, userId: string) =>
  Object.fromEntries(COUNTS.map(name => [name, counters[name]?.(db, userId) ?? 0])) as unknown as UserCounts;
