import type {RawActivity} from '@/packages/common/contract/groupShapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {isInside} from '../groups/members';
import {feedsIn, placementsOf} from '../groups/placements';
import {rawUser} from '../people/responses';
import {canSee} from './access';
import {rawArticle, rawFeed} from './responses';

declare module '../database' {
  interface Tables {
    /** The judges of an activity, and the article with its results. */
    ActivityJury: {group: string; judges: {user: string; intro: string}[]; results?: string};
  }
}

type Group = Row<'Group'>;

export const isRunning = ({status}: Group) => status === 'activated';

const ACTIVITY_TYPES = {activity_contributions: '长文征稿', leaving_message: '短评留言'} as const;

/** The article that announces the activity, even if its text was deleted. */
export const announcementOf = (db: Database, group: string) =>
  db.find('Feed', {relatedActivity: group}).find(({active}) => active !== 0);

/** Type and id of all groups for which the article is meant, including those that have removed it from their page. */
const targetGroupsOf = (db: Database, {ctrbTags, leftGroups = []}: Pick<Row<'Feed'>, 'ctrbTags' | 'leftGroups'>) => [
  ...ctrbTags.map(tag => tag.split('_')),
  // a group that no longer exists was a class: `removeGroup` deletes the ids of other groups from `leftGroups`
  ...leftGroups.map(id => [db.get('Group', id)?.subType ?? 'classSite', id]),
];

/** Whether the article was announced to any group that isn't a class. */
export const isBeyondClasses = (...[db, feed]: Parameters<typeof targetGroupsOf>) =>
  targetGroupsOf(db, feed).some(([kind]) => kind !== 'classSite');

/** Whether a notice or an activity is for certain classes only. */
export const isOnlyForClasses = (db: Database, feed: Row<'Feed'>) =>
  !feed.isGlobal && targetGroupsOf(db, feed).length > 0 && !isBeyondClasses(db, feed);

/**
 * Whether the reader may take part in the activity: some activities are for certain classes only. If `me` is missing,
 * whether every user may take part.
 */
export function isMeantFor(reader: ReadContext, {objectId, creator}: Group): boolean {
  const {db} = reader;
  const announcement = announcementOf(db, objectId);
  if (!announcement || !isOnlyForClasses(db, announcement) || creator === reader.me?.objectId) return true;
  return targetGroupsOf(db, announcement).some(([, group]) => isInside(reader, group));
}

/** Whether users take part with short comments on the activity's page, not with articles. */
export const isForShortComments = ({activityType}: Group) => activityType === 'leaving_message';

const withCurrentNames = (db: Database, ctrbTags: string[]) =>
  ctrbTags.map(tag => {
    const [kind, id, flag] = tag.split('_');
    const name = db.get('Group', id)?.name;
    return name ? [kind, id, flag, name].join('_') : tag;
  });

export function rawActivity(reader: ReadContext, group: Group): RawActivity {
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
      ctrbTags: withCurrentNames(db, announcement.ctrbTags),
    },
    article,
    publicFeed: published && rawFeed(reader, published),
    ...(published && {publicStatus: 'published'}),
    ...(me && {myContributeCnt: feeds.filter(({creator}) => creator === me.objectId).length}),
  };
}

/** The activities that contain any of these articles, latest contribution first. */
export function activitiesOf(db: Database, feeds: Row<'Feed'>[]): Group[] {
  const placements = feeds.flatMap(({objectId}) => placementsOf(db, objectId));
  const latest = placements.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  return db.getAll('Group', [...new Set(latest.map(({group}) => group))]).filter(({subType}) => subType === 'activity');
}

/** Ends an activity because the text that announces it was deleted. */
export function endActivity(db: Database, id?: string) {
  const group = db.get('Group', id);
  if (!group || !isRunning(group)) return;
  const {objectId, endTime} = group;
  db.update('Group', objectId, {status: 'expired', endTime: new Date().toISOString(), stopped: {endTime}});
}

/** Continues an activity whose text was restored, unless its planned end has passed. */
export function resumeActivity(db: Database, id?: string) {
  const {stopped} = db.get('Group', id) ?? {};
  if (!id || !stopped) return;
  const {endTime} = stopped;
  const isOver = endTime !== undefined && endTime <= new Date().toISOString();
  db.update('Group', id, {...(!isOver && {status: 'activated', endTime}), stopped: undefined});
}
