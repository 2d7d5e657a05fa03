import type {FeedCounts} from '@/packages/common/contract/feedShapes';
import {escapeHtml} from '../escapeHtml';
import {bannersOf} from '../groups/banners';
import {membership, requireGroup} from '../groups/members';
import {activeMembers, groupsByPoints, mostActiveGroups} from '../groups/mostActive';
import {placementsInGroup} from '../groups/placements';
import {rawGroup, rawGroupMember} from '../groups/responses';
import {rawSchoolInfo, rawSchoolStar} from '../groups/schools';
import {sortHighestFirst} from '../paging';
import {pointRanking} from '../people/pointRanking';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {isPublicOriginal} from '../writing/access';
import {feedCounts} from '../writing/counts';
import {feedListRow} from '../writing/responses';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const SHOWN = 10;

export const campusFunctions = {
  wexaFetchCampusSquareAchvData({groupId}, context) {
    const {db} = context;
    const own = db.get('Group', groupId);
    return {
      bannerList: {bannerList: bannersOf(db, 'schoolSquare')},
      mySchoolInfo: {schoolInfo: own && rawSchoolInfo(context, own)},
      starSchool: {
        starList: db.find('SchoolStar', {curStar: true}).map(star => ({
          schoolInfo: rawSchoolInfo(context, requireGroup(db, star.group)),
          star: rawSchoolStar(star),
        })),
      },
      activeSchoolList: {
        rankList: mostActiveGroups(db, db.find('Group', {subType: 'campus'}))
          .slice(0, SHOWN)
          .map(({row, rankValue}) => ({group: rawGroup(context, row), rankValue})),
      },
      activeTeacherList: {
        rankList: pointRanking(db, {userType: 'teacher'})
          .slice(0, SHOWN)
          .map(({userId, rankValue}) => ({user: userWithDetail(context, userId), rankValue})),
      },
    };
  },

  wexaFetchCampusAchvData({groupId}, context) {
    const {db, me} = context;
    const group = requireGroup(db, groupId);
    const member = membership(db, me, groupId);
    return {
      schoolInfo: {...rawSchoolInfo(context, group), member: member && rawGroupMember(context, member)},
      generalInfo: {data: {generalInfoContent: `<p>${escapeHtml(group.desc)}</p>`}},
      recTeachers: {
        data: db
          .find('TeacherRecommendation', {group: groupId})
          .map(({user, intro}) => ({teacher: rawUser(context, user), intro, userId: user})),
      },
    };
  },

  wexaFetchCampusRankData({groupId}, context) {
    const {db} = context;
    const group = requireGroup(db, groupId);
    const classes = groupsByPoints(db, db.find('Group', {schoolCode: group.schoolCode, subType: 'classSite'}));
    const rows = placementsInGroup(db, group).flatMap(status => {
      const feed = db.getOrThrow('Feed', status.content);
      if (feed.feedType !== 'article' || !isPublicOriginal(feed)) return [];
      return {feed, status, counts: feedCounts(db, feed)};
    });
    const first = (ranked: typeof rows) =>
      ranked
        .slice(0, SHOWN)
        .map(({feed, status}) => pick(feedListRow(context, feed, status), ['feed', 'creator', 'metadata']));
    const rankedBy = (name: keyof FeedCounts) => first(sortHighestFirst(rows, ({counts}) => counts[name]));
    return {
      activeClassSite: {
        totalCnt: classes.length,
        rankList: classes.slice(0, SHOWN).map(({row}) => ({group: rawGroup(context, row)})),
      },
      rankByComment: rankedBy('totalCommentCount'),
      rankByReadCount: rankedBy('readCount'),
      rankByLikeDegree: rankedBy('likeDegree'),
      newestArticle: first(rows),
      activeMembs: {
        rankList: activeMembers(db, group)
          .slice(0, SHOWN)
          .map(({row}) => ({userId: row})),
      },
    };
  },
} satisfies Handlers;
