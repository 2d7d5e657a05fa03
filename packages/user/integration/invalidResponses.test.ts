/** @jest-environment node */

import AV from 'leancloud-storage/core';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import type {Reducer} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import {damagedCopies} from '@/packages/common/damaged.fixture';
import {callsOf, startUserStore, type TestStore} from '../actions/startUserStore.fixture';
import * as actions from '../actions/userActions';
import type {UserState} from '../records/UserState';
import {reducer} from '../reducer';
import * as selectors from '../selectors';

const ME = idFromName('沈砚秋');
const OTHER = idFromName('林小满');
const school: any = {
  schoolCode: 'S002',
  schoolName: '潮声中学',
  period: '初中',
  beginTime: [2024, 9],
  endTime: [2027, 6],
};
const page = {userId: ME, page: 0, limit: 2};
const ranking = {statType: 'integral', period: 'monthly', page: 0, limit: 2};

const operations: [func: string, run: () => any][] = [
  ['wexaFetchUserWalletInfo', () => actions.fetchUserWallet()],
  ['wexaFetchUserIntegralDetails', () => actions.fetchUserIntegralDetails({userId: ME, count: 2})],
  ['wexaFetchUserFollowStatus', () => actions.fetchUserFollowStatus({targetUserIds: [OTHER], type: 'user'})],
  ['wexaFetchUserFolloweeList', () => actions.fetchUserFolloweeList()],
  ['wexaFetchFollowers', () => actions.fetchUserFollowers(page)],
  ['wexaFetchFollowees', () => actions.fetchUserFollowees(page)],
  ['wexaFollow', () => actions.follow({userId: OTHER})],
  ['wexaUnfollow', () => actions.unfollow({userId: OTHER})],
  ['wexaFetchUserEducationHistoryList', () => actions.fetchUserEducationRecord({userId: ME})],
  ['wexaAddEducationRecord', () => actions.addEducationRecord(school)],
  ['wexaFetchUserInviteInfos', () => actions.fetchUserInviteInfos({userId: ME})],
  ['wexaFetchUserInviteRecords', () => actions.fetchUserInviteRecords({userId: ME})],
  ['wexaFetchUserInfoWithDetails', () => actions.fetchUserInviteCode({userId: ME})],
  ['wexaFetchUserMedal', () => actions.fetchUserMedal({userId: ME})],
  ['wexaFetchUserAchvDatas', () => actions.fetchUserAchvDatas({userId: ME})],
  ['wexaFetchTermStars', () => actions.fetchTermStars({page: 0})],
  ['wexaGetSuperStar', () => actions.fetchStar()],
  ['wexaGetUserPermissions', () => actions.fetchUserPermissions({userId: ME})],
  ['wexaFetchUserStatRankList', () => actions.fetchStatDataRankList(ranking)],
  ['wexaFetchTeacherIdentifyInfo', () => actions.fetchTeacherIdentifyInfo({userId: ME})],
  ['wexaSearchUsers', () => actions.searchUsersAndStore({searchKey: '林'})],
  ['wexaFetchCommentByUser', () => actions.fetchUserComments({userId: OTHER})],
  ['wexaFetchReviewByUser', () => actions.fetchUserReviews({userId: ME})],
  ['wexaUpdateUserBasicInfo', () => actions.updateUserBasicInfo({basicInfo: {}})],
  ['wexaUpdateUserDetailInfo', () => actions.updateUserDetailInfo({detailInfo: {}})],
];

/** Calls the selectors that views use. */
function readAll(state: any) {
  for (const userId of [ME, OTHER]) {
    selectors.getUserWallet(state);
    selectors.getUserIntegralDetails(state, userId);
    selectors.getUserFollowStatus(state, userId);
    selectors.getUserFollowList(state, userId);
    selectors.getUserFollowers(state, userId)?.map(id => selectors.userInfoById(state, id).nickname);
    selectors.getUserFollowees(state, userId)?.map(id => selectors.userDetailById(state, id).school);
    selectors.getUserEducationList(state, userId).map(({schoolName}) => schoolName);
    selectors.getUserInviteInfo(state, userId).count;
    selectors.getUserInviteRecords(state, userId).datas?.map(({status}) => status);
    selectors.getUserMedal(state, userId).map(({name}) => name);
    selectors.getUserAchvDatas(state, userId).groups;
    selectors.getStarInfo(state).starInfo?.termCnt;
    selectors.getStarList(state).map(({starUserInfo}) => starUserInfo.nickname);
    selectors.haveWriteReviewPerm(selectors.getUserPermissions(state, userId));
    selectors.haveManageUserAuthPerm(state, selectors.getUserPermissions(state, ME), userId);
    selectors.getStatDataRankList(state, ranking).datas.map(({rankValue}) => rankValue);
    selectors.getTeacherIdentifyInfo(state, userId).desc;
    selectors.getUserSocialListMaxTime(state, userId, 'comments');
    selectors.getUserSocialListMaxTime(state, userId, 'reviews');
    selectors.getMaleCount(state, [userId]);
    selectors.userLoginTimeById(state, userId);
  }
}

let backend: Backend;
let store: TestStore;
let faults: string[];

const watched: Reducer<UserState> = (state, action) => {
  try {
    return reducer(state, action);
  } catch (error) {
    faults.push(`${action.type}: ${error}`);
    throw error;
  }
};

beforeEach(async () => {
  faults = [];
  ({backend, store} = await startUserStore({user: watched}));
  await store.dispatch(actions.loginWithPwd({username: '13800000002', password: PASSWORD}));
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => jest.restoreAllMocks());

test.each(operations)('damaged responses of %s make neither reducer nor selectors throw', async (func, operation) => {
  const attempt = () => store.dispatch(operation()).catch(() => {});
  await attempt();
  const answer = await AV.Cloud.run(func, callsOf(backend, func)[0].params as any);
  for (const wrong of damagedCopies(answer)) {
    backend.control.answer({func, answer: wrong});
    store.dispatch(Cache.clearCache());
    await attempt();
    try {
      readAll(store.getState());
    } catch (error) {
      faults.push(`${error} after ${JSON.stringify(wrong)?.slice(0, 300)}`);
      break;
    }
  }
  expect(faults.slice(0, 5)).toEqual([]);
});
