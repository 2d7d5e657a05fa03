import type {ManagedTarget, PublishTarget, PublishTargets} from '@/packages/common/contract/publishTags';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {homeworkEntries} from '../groups/homework';
import {isGroupEditor, isInside, isManager, membership} from '../groups/members';
import {listedPlacements} from '../groups/placements';
import {pageOf, sortHighestFirst, sortNewestFirst} from '../paging';
import {canSee, isAuthor} from '../writing/access';
import {isForShortComments, isMeantFor, isRunning} from '../writing/activities';
import {isClosedColumn} from '../writing/targets';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;
type Kind = Group['subType'];

const MAX_OF_EACH_TYPE = 5;

const ACTIVITY_TYPES = [
  {type: 'activity_contributions', label: '长文征稿'},
  {type: 'leaving_message', label: '短评留言'},
];

/** An entry for the `ctrbTags` of an article. 1 means public. */
const ctrbTagOf = (kind: string, {objectId, name}: Pick<Group, 'objectId' | 'name'>) => `${kind}_${objectId}_1_${name}`;

const tagOf = (db: Database, group: Group): PublishTarget => ({
  objectId: group.objectId,
  name: group.name,
  desc: group.desc,
  articCnt: listedPlacements(db, group).length,
  ctrbTag: ctrbTagOf(group.subType, group),
  ...(group.subType === 'activity' && {canPost: isRunning(group)}),
});

const canSeeFeed = (context: Context, feedId?: string) => {
  const feed = context.db.get('Feed', feedId);
  return Boolean(feed && canSee(context, feed));
};

/** The homework sets of a class. Selecting one hands the article in to it. */
const corpusTags = (context: Context, {objectId: group, name: classSiteName}: Group): PublishTarget[] =>
  sortNewestFirst(context.db.find('Corpus', {group, active: 1})).map(({objectId, name, desc, inbox}) => ({
    objectId,
    name,
    desc,
    classSiteName,
    subType: 'corpus',
    articCnt: homeworkEntries(context.db, group, inbox).filter(({content}) => canSeeFeed(context, content)).length,
    ctrbTag: ctrbTagOf('corpus:homework', {objectId: `${objectId}:${group}`, name}),
  }));

const ownClasses = ({db, requireMe}: Context) => {
  const me = requireMe();
  return db.find('Group', {subType: 'classSite'}).filter(({objectId}) => membership(db, me, objectId));
};

/** The activities to which the caller could contribute an article, also ended ones. */
const activitiesFor = (context: Context) =>
  context.db
    .find('Group', {subType: 'activity'})
    .filter(group => !isForShortComments(group) && isMeantFor(context, group));

/** The homework sets of the caller's classes; none for another author's article, which the caller can't hand in. */
function setsFor(context: Context, feedId?: string): PublishTarget[] {
  const feed = context.db.get('Feed', feedId);
  return feed && !isAuthor(context, feed) ? [] : ownClasses(context).flatMap(group => corpusTags(context, group));
}

/** The groups that the caller manages; all groups for a SuperAdmin. */
const managed = ({db, requireMe}: Context, subType: Kind) => {
  const me = requireMe();
  return sortNewestFirst(db.find('Group', {subType})).filter(({objectId}) => isManager(db, me, objectId));
};

/** Adds the school to the name of a class, because classes of different schools have the same names. */
const fullName = ({subType, campus = '', name}: Group) => (subType === 'classSite' ? campus + name : name);

const targetsOf = (context: Context, subType: Kind): ManagedTarget[] =>
  managed(context, subType).map(group => ({name: fullName(group), ctrbTag: ctrbTagOf(subType, group)}));

/**
 * The columns that accept contributions: first those that have a tag of the article, then the others, each by number of
 * followers.
 */
function columnsFor(db: Database, tags: string[]): PublishTarget[] {
  const open = sortNewestFirst(db.find('Group', {subType: 'interest', status: 'recognized'}));
  const hottest = sortHighestFirst(open, ({objectId}) => db.count('GroupFollow', {group: objectId}));
  const columns = hottest.map(group => {
    const recommendBy = tags.find(tag => group.tags.includes(tag));
    return {...tagOf(db, group), ...(recommendBy && {recommendBy})};
  });
  return sortHighestFirst(columns, ({recommendBy}) => Number(Boolean(recommendBy)));
}

function search(context: Context, subType: Kind, searchKey: string, feedId?: string): PublishTarget[] {
  const {db, me} = context;
  const wanted = searchKey.trim().toLowerCase();
  const found = (subType === 'activity' ? activitiesFor(context) : db.find('Group', {subType}))
    .filter(group => fullName(group).toLowerCase().includes(wanted))
    // classes are only offered to their own members
    .filter(({objectId}) => subType !== 'classSite' || isInside(context, objectId))
    .filter(group => !isClosedColumn(group) || isGroupEditor(db, me, group.objectId));
  const sets = subType === 'classSite' && me ? setsFor(context, feedId) : [];
  return [
    ...sets.filter(({name}) => name.toLowerCase().includes(wanted)),
    ...sortNewestFirst(found).map(group => tagOf(db, group)),
  ];
}

export const publishTagFunctions = {
  wexaFetchPublishConfigInfo: ({type}, context) => ({
    ...(type === 'activity' && {activityTypes: ACTIVITY_TYPES}),
    plateList: targetsOf(context, 'plate'),
    columnList: targetsOf(context, 'interest'),
    campusList: targetsOf(context, 'campus'),
    classSiteList: targetsOf(context, 'classSite'),
  }),

  wexaGetRecommendTags_v3_3({tags, feedId}, context) {
    const {db} = context;
    const tagsOf = (groups: Group[]) => groups.map(group => tagOf(db, group));
    const classes = ownClasses(context);
    const sections: {[source: string]: PublishTargets} = {
      activityData: {
        type: 'activity',
        data: tagsOf(sortNewestFirst(activitiesFor(context)).filter(isRunning)),
      },
      interestData: {type: 'interest', data: columnsFor(db, tags)},
      myClassSiteData: {type: 'classSite', data: tagsOf(classes)},
      myPlateData: {type: 'plate', data: tagsOf(managed(context, 'plate'))},
      myInterestData: {type: 'interest', data: tagsOf(managed(context, 'interest'))},
      corpus: {type: 'corpus', data: setsFor(context, feedId)},
    };
    return Object.fromEntries(Object.entries(sections).filter(([, {data}]) => data.length));
  },

  wexaGetClassSiteTag: (_params, context) => ({
    type: 'classSite:homework',
    data: ownClasses(context).map(group => ({
      ...tagOf(context.db, group),
      ctrbTag: ctrbTagOf('classSite:homework', group),
      corpuses: corpusTags(context, group),
    })),
  }),

  wexaFetchIsHaveClassSite: (_params, context) => ({code: 0, isHaveClass: ownClasses(context).length > 0}),

  wexaSearchTags({searchKey, type, feedId, ...paging}, context) {
    if (type) return {data: pageOf(search(context, type, searchKey, feedId), paging)};
    const first = <T extends Kind>(kind: T) => ({
      type: kind,
      data: search(context, kind, searchKey, feedId).slice(0, MAX_OF_EACH_TYPE),
    });
    return {classSite: first('classSite'), activity: first('activity'), interest: first('interest')};
  },
} satisfies Handlers;
