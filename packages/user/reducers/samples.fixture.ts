import type {ActionPayloads, ActionType} from '@/packages/common/actions';
import type {GroupSummary} from '@/packages/common/contract/education';
import {IntegralDetail} from '../records/IntegralDetail';
import {Star} from '../records/Star';
import {UserDetail} from '../records/UserDetail';
import {UserInfo} from '../records/UserInfo';

const xiaoman = () => new UserInfo({id: 'u1', nickname: '小满', token: 'first-token'});
const detail = () => new UserDetail({id: 'd1', userId: 'u1', grade: '高二', groups: ['g1']});
const education = () => ({objectId: 'e1', beginTime: [2016, 9], endTime: [2019, 6], isDefault: true}) as any;
export const sampleGroupSummary = (groupId: string): GroupSummary => ({
  groupId,
  groupName: '晨读',
  subType: 'interest',
  coverImage: '',
  articCnt: 0,
  memberCnt: 1,
  dailyArticCnt: 0,
});
const board = {type: 'user', id: 'u1'};

/** A typical payload for each action that the slice handles. Each call makes new objects. */
export const samplePayloads = (): {[T in ActionType]?: ActionPayloads[T]} => ({
  LOGIN_SUCCEED: {userInfo: xiaoman(), userDetail: detail(), isAutoLogin: true},
  REGISTER_SUCCEED: {userInfo: xiaoman(), registerType: 'phone'},
  LOGIN_AFTER_REGISTER_SUCCEED: {activeUserId: 'u1'},
  ADD_USERS: {userList: [{userInfo: xiaoman(), userDetail: detail()}]},
  ADD_USER_INFOS: {userList: [xiaoman()]},
  ADD_USER_DETAILS: {detailList: [detail()]},
  UPDATE_USERS: {userList: [{userInfo: {id: 'u1', gender: 1}, userDetail: {id: 'd1', userId: 'u1', desc: '写诗'}}]},
  UPDATE_USER_BASIC_INFO: {userInfo: {id: 'u1', gender: 1}},
  UPDATE_USER_DETAIL_INFO: {userDetail: {id: 'd1', userId: 'u1', groups: ['g1']}},
  ON_PERMISSION_LOADED: {userId: 'u1', perms: {permissions: {MANAGE_USER: true}, editorRole: 'Level2'}},
  ON_UPDATE_INVITERECORD: {userId: 'u1', pagingMode: 'pageLoad', result: {totalCnt: 1, datas: [{status: 'registed'}]}},
  ON_UPDATE_INVITE_INFO: {userId: 'u1', data: {count: 2}},
  ON_UPDATE_TEACHER_IDENTIFY_RECORD: {userId: 'u1', identify: {desc: '教龄八年', imageList: []}},
  ADD_STAR: {starInfo: new Star({id: 's1', starUserId: 'u1'})},
  ADD_STARS_INFO: {starInfos: [new Star({id: 's1', starUserId: 'u1'})]},
  SET_STAR_ID: {starIds: ['s1']},
  ADD_STAR_IDS: {starIds: ['s1'], pagingMode: 'pullLoad', page: 1},
  ADD_STAR_TOTAL_CNT: 3,
  ADD_USER_INTEGRAL_DETAILS: {
    userId: 'u1',
    integralDetails: [new IntegralDetail({id: 'p1', point: 5})],
    cumulativePoint: 9,
    availablePoint: 5,
  },
  ADD_USER_ACHV_DATAS: {userId: 'u1', achvDatas: {feedCount: 2, groups: [sampleGroupSummary('g1')]}},
  ADD_USER_MEDAL: {userId: 'u1', data: [{name: '勤奋'}]},
  UPDATE_USER_WALLET: {userId: 'u1', wallet: {balance: 12}},
  ADD_USER_COMMENT: {userId: 'u1', results: [{createdAt: '2020-01-01T00:00:00.000Z'}]},
  ADD_USER_REVIEW: {userId: 'u1', results: [{createdAt: '2020-01-01T00:00:00.000Z'}]},
  FETCH_USER_EDUCATION_LIST: {userId: 'u1', data: [education()]},
  ADD_USER_EDUCATION: {userId: 'u1', data: education(), groupInfo: sampleGroupSummary('g2')},
  DELETE_USER_EDUCATION: {userId: 'u1', educationId: 'e2'},
  UPDATE_USER_EDUCATION: {userId: 'u1', data: education()},
  SET_DEFAULT_EDUCATION_RECORD: {userId: 'u1', educationId: 'e1', data: {school: '一中'}},
  ADD_USER_FOLLOWERS: {userId: 'u1', followerIds: ['u2']},
  ADD_USER_FOLLOWEES: {userId: 'u1', followeeIds: ['u2']},
  UPDATE_USER_FOLLOWERS: {userId: 'u1', followerIds: ['u2'], totalCnt: 1, page: 0},
  UPDATE_USER_FOLLOWEES: {userId: 'u1', followeeIds: ['u2'], totalCnt: 1, page: 0},
  REMOVE_USER_FOLLOWERS: {userId: 'u1', followerIds: ['u3']},
  REMOVE_USER_FOLLOWEES: {userId: 'u1', followeeIds: ['u3']},
  FETCH_ACTIVE_USER_FOLLOWSTATUS: {data: [{userId: 'u2', status: 'followed'}]},
  FETCH_ACTIVE_USER_FOLLOW_LIST: {userId: 'u1', data: {L: ['u2']}},
  UPDATE_ACTIVE_USER_FOLLOWSTATUS: {
    type: 'follow',
    followeeIds: ['u2'],
    followee: {user: {id: 'u2'}, firstLabel: 'L'},
    activeUser: 'u1',
  },
  UPDATE_USER_FOLLOW_INFO_COUNT: {type: 'update', count: 4},
  ADD_STAT_DATA_RANK_LIST: {path: 'monthly', totalCnt: 1, rankList: [{userId: 'u1'}], pagingMode: 'pageLoad'},
  POST_COMMENT_SUCCESS: {parentInfo: {type: 'comment', id: 'c1', parentInfo: board}, comment: {id: 'c2'}},
  DELETE_COMMENT_SUCCESS: {commentId: 'c2', parentInfo: board, subCommentCount: 3},
  JOIN_SCHOOL: {userId: 'u1'},
});
