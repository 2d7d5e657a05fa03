import type {FeedCounts} from '@/packages/common/contract/feedShapes';
import {escaped} from '../escaped';
import {rawGroup, rawGroupMember} from '../groups/answers';
import {bannersOf} from '../groups/banners';
import {activeMembers, byLiveness, liveliest} from '../groups/liveness';
import {membership, needGroup} from '../groups/members';
import {placedIn} from '../groups/placing';
import {rawSchoolInfo, rawSchoolStar} from '../groups/schools';
import {byHighest} from '../paging';
import {rawUser} from '../people/answers';
import {pointRanking} from '../people/pointRanking';
import {pick} from '../pick';
import {isPublicOriginal} from '../writing/access';
import {feedRow} from '../writing/answers';
import {feedCounts} from '../writing/counts';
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
          schoolInfo: rawSchoolInfo(context, needGroup(db, star.group)),
          star: rawSchoolStar(star),
        })),
      },
      activeSchoolList: {
        rankList: liveliest(db, db.find('Group', {subType: 'campus'}))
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
    const group = needGroup(db, groupId);
    const member = membership(db, me, groupId);
    return {
      schoolInfo: {...rawSchoolInfo(context, group), member: member && rawGroupMember(context, member)},
      generalInfo: {data: {generalInfoContent: `<p>${escaped(group.desc)}</p>`}},
      recTeachers: {
        data: db
          .find('TeacherRecommendation', {group: groupId})
          .map(({user, intro}) => ({teacher: rawUser(context, user), intro, userId: user})),
      },
    };
  },

  wexaFetchCampusRankData({groupId}, context) {
    const {db} = context;
    const group = needGroup(db, groupId);
    const classes = byLiveness(db, db.find('Group', {schoolCode: group.schoolCode, subType: 'classSite'}));
    const rows = placedIn(db, group).flatMap(status => {
      const feed = db.need('Feed', status.content);
      if (feed.feedType !== 'article' || !isPublicOriginal(feed)) return [];
      return {feed, status, counts: feedCounts(db, feed)};
    });
    const first = (ranked: typeof rows) =>
      ranked
        .slice(0, SHOWN)
        .map(({feed, status}) => pick(feedRow(context, feed, status), ['feed', 'creator', 'metadata']));
    const rankedBy = (name: keyof FeedCounts) => first(byHighest(rows, ({counts}) => counts[name]));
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
