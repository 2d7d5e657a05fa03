import type {RawActivity} from '@/packages/common/contract/groupShapes';
import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {isInside} from '../groups/members';
import {feedsIn, placementsOf} from '../groups/placing';
import {rawUser} from '../people/answers';
import {canSee} from './access';
import {rawArticle, rawFeed} from './answers';

declare module '../database' {
  interface Tables {
    /** What an activity has beside its group: who judges, and the article with the results. */
    ActivityJury: {group: string; judges: {user: string; intro: string}[]; results?: string};
  }
}

type Group = Row<'Group'>;

export const isRunning = ({status}: Group) => status === 'activated';

const ACTIVITY_TYPES = {activity_contributions: '长文征稿', leaving_message: '短评留言'} as const;

/** The article that an activity was made with; without its text it goes on. */
export const announcementOf = (db: Database, group: string) =>
  db.find('Feed', {relatedActivity: group}).find(({active}) => active !== 0);

/** Where an activity was told of. Who takes its text off his page doesn't change for whom it is. */
const placesOf = (db: Database, {ctrbTags, leftGroups = []}: Pick<Row<'Feed'>, 'ctrbTags' | 'leftGroups'>) => [
  ...ctrbTags.map(tag => tag.split('_')),
  // of these only classes are ever gone
  ...leftGroups.map(id => [db.get('Group', id)?.subType ?? 'classSite', id]),
];

/** Whether more than single classes were told. */
export const isBeyondClasses = (...[db, feed]: Parameters<typeof placesOf>) =>
  placesOf(db, feed).some(([kind]) => kind !== 'classSite');

/** Whether a notice or a call is for single classes alone. */
export const isForClasses = (db: Database, feed: Row<'Feed'>) =>
  !feed.isGlobal && placesOf(db, feed).length > 0 && !isBeyondClasses(db, feed);

/** One that only classes were told of is for their people and its founder; without a reader: whether it is for all. */
export function isMeantFor(reader: Reader, {objectId, creator}: Group): boolean {
  const {db} = reader;
  const announcement = announcementOf(db, objectId);
  if (!announcement || !isForClasses(db, announcement) || creator === reader.me?.objectId) return true;
  return placesOf(db, announcement).some(([, group]) => isInside(reader, group));
}

/** Answered on its own page, with messages. */
export const isForMessages = ({activityType}: Group) => activityType === 'leaving_message';

/** Where an activity was told of, as these groups are called now. */
const withPresentNames = (db: Database, ctrbTags: string[]) =>
  ctrbTags.map(tag => {
    const [kind, id, flag] = tag.split('_');
    const name = db.get('Group', id)?.name;
    return name ? [kind, id, flag, name].join('_') : tag;
  });

export function rawActivity(reader: Reader, group: Group): RawActivity {
  const {db, me} = reader;
  const {objectId, status = '', activityType: type = 'activity_contributions'} = group;
  const feeds = feedsIn(db, group);
  const shown = (feed?: Row<'Feed'>) => (feed && canSee(reader, feed) ? feed : undefined);
  const announcement = shown(announcementOf(db, objectId));
  const article = announcement?.article ? rawArticle(reader, announcement.article, announcement) : undefined;
  const {judges = [], results} = db.first('ActivityJury', {group: objectId}) ?? {};
  const published = shown(db.get('Feed', results));
  return {
    groupId: objectId,
    joinCnt: new Set(feeds.map(({creator}) => creator)).size,
    status,
    introHtml: article?.content ?? '',
    isGlobal: Boolean(announcement?.isGlobal),
    activityType: {type, label: ACTIVITY_TYPES[type]},
    judges: judges.map(({user, intro}) => ({
      judgeUser: rawUser(reader, user),
      judgeUserDetail: {school: db.first('UserDetail', {userId: user})?.school},
      judgeIntro: intro,
    })),
    relatedFeed: announcement && {
      ...rawFeed(reader, announcement),
      ctrbTags: withPresentNames(db, announcement.ctrbTags),
    },
    article,
    publicFeed: published && rawFeed(reader, published),
    ...(published && {publicStatus: 'published'}),
    ...(me && {myContributeCnt: feeds.filter(({creator}) => creator === me.objectId).length}),
  };
}

/** The activities that hold articles of these, the latest contribution first. */
export function activitiesOf(db: Database, feeds: Row<'Feed'>[]): Group[] {
  const placements = feeds.flatMap(({objectId}) => placementsOf(db, objectId));
  const latest = placements.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  return db.getAll('Group', [...new Set(latest.map(({group}) => group))]).filter(({subType}) => subType === 'activity');
}

/** Nobody can read any more what it asks for. */
export function endActivity(db: Database, id?: string) {
  const group = db.get('Group', id);
  if (!group || !isRunning(group)) return;
  const {objectId, endTime} = group;
  db.update('Group', objectId, {status: 'expired', endTime: new Date().toISOString(), stopped: {endTime}});
}

/** Its text is back: it goes on, unless its time is over. */
export function resumeActivity(db: Database, id?: string) {
  const {stopped} = db.get('Group', id) ?? {};
  if (!id || !stopped) return;
  const {endTime} = stopped;
  const isOver = endTime !== undefined && endTime <= new Date().toISOString();
  db.update('Group', id, {...(!isOver && {status: 'activated', endTime}), stopped: undefined});
}
