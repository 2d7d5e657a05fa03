/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {noticesOf} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {startUserStore, type TestStore} from '../actions/startUserStore.fixture';
import {
  addEducationRecord,
  deleteEducationRecord,
  fetchAuthorizedRoleList,
  fetchStar,
  fetchStatDataRankList,
  fetchTermStars,
  fetchUserAchvDatas,
  fetchUserComments,
  fetchUserEducationRecord,
  fetchUserFolloweeList,
  fetchUserFollowers,
  fetchUserFollowStatus,
  fetchUserInfo,
  fetchUserIntegralDetails,
  fetchUserMedal,
  fetchUserPermissions,
  follow,
  grantEditorRoleToUsers,
  loginWithPwd,
  logOut,
  manageIntegral,
  setDefaultSchool,
  submitTeacherIdentifyInfo,
  unfollow,
  updateUserInfo,
} from '../actions/userActions';
import {
  getStarInfo,
  getStarList,
  getStatDataRankList,
  getUserAchvDatas,
  getUserEditorRole,
  getUserEducationList,
  getUserFollowers,
  getUserFollowersCnt,
  getUserFollowList,
  getUserFollowStatus,
  getUserIntegralDetails,
  getUserMedal,
  getUserPermissions,
  getUserSocialList,
  haveWriteReviewPerm,
  userDetailById,
  userInfoById,
} from '../selectors';

const XIAOMAN = idFromName('林小满');
const TEACHER = idFromName('沈砚秋');
const NEWCOMER = idFromName('新来的同学');
const PHONES: Record<string, string> = {
  [XIAOMAN]: '13800000001',
  [TEACHER]: '13800000002',
  [idFromName('站长老周')]: '13800000003',
  [NEWCOMER]: '13800000026',
};

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startUserStore());
});

const state = () => store.getState();

async function changeTo(userId: string) {
  await store.dispatch(logOut());
  await store.dispatch(loginWithPwd({username: PHONES[userId], password: PASSWORD}));
}

test.each([true, undefined])(
  'a device with a slow clock shows the latest comments (`isNewest`: %s)',
  async isNewest => {
    const said = backend.db.find('Comment').find(row => row.parentType === 'feed' && row.creator === XIAOMAN)!;
    const tomorrow = new Date(Date.now() + 24 * 60 * 60 * 1000).toISOString();
    backend.control.setObjects('Comment', [{objectId: said.objectId, createdAt: tomorrow}]);
    await store.dispatch(fetchUserComments({userId: XIAOMAN, isNewest}));
    expect(getUserSocialList(state(), XIAOMAN, 'comments')?.[0]).toMatchObject({commentId: said.objectId});
  },
);

test('following changes both users’ counts to those at the backend', async () => {
  await changeTo(NEWCOMER);
  await store.dispatch(fetchUserInfo({userId: XIAOMAN}));
  const counts = () => [
    userDetailById(state(), NEWCOMER).followeeCount,
    userDetailById(state(), XIAOMAN).followerCount,
  ];
  const countsOfBackend = async () => {
    await store.dispatch(fetchUserInfo({userId: NEWCOMER}));
    await store.dispatch(fetchUserInfo({userId: XIAOMAN}));
    return counts();
  };
  const [, before] = counts();

  expect(await store.dispatch(follow({userId: XIAOMAN}))).toMatchObject({point: 5, followee: {firstLabel: 'L'}});
  expect((await store.dispatch(follow({userId: TEACHER})))?.point).toBeUndefined();
  expect(counts()).toEqual([2, before + 1]);
  expect(await countsOfBackend()).toEqual([2, before + 1]);
  expect(await outcome(bindActionCreator(follow, store.dispatch), {userId: NEWCOMER})).toMatchObject({ok: false});
  await store.dispatch(fetchUserFollowers({userId: XIAOMAN, page: 0, limit: 10}));
  expect(getUserFollowers(state(), XIAOMAN)?.[0]).toBe(NEWCOMER);
  expect([getUserFollowersCnt(state(), XIAOMAN), getUserFollowers(state(), XIAOMAN)?.length]).toEqual([before + 1, 10]);

  await changeTo(XIAOMAN);
  const status = async () => {
    await store.dispatch(fetchUserFollowStatus({targetUserIds: [NEWCOMER, TEACHER], type: 'user'}));
    return [NEWCOMER, TEACHER].map(id => getUserFollowStatus(state(), id));
  };
  expect(await status()).toEqual(['beFollowed', 'followedEach']);
  await store.dispatch(follow({userId: NEWCOMER}));
  await store.dispatch(fetchUserFolloweeList());
  expect(getUserFollowList(state(), XIAOMAN).X.map(({nickname}) => nickname)).toEqual(['许多多', '新来的同学']);
  expect(await status()).toEqual(['followedEach', 'followedEach']);

  await changeTo(NEWCOMER);
  await store.dispatch(unfollow({userId: XIAOMAN}));
  expect(await countsOfBackend()).toEqual([1, before]);
  expect(noticesOf(backend, NEWCOMER)).toHaveLength(1);
});

test('the first school becomes the default, a later one can replace it, and strangers only see the default', async () => {
  const school = (schoolCode: string, schoolName: string, year: number): any => ({
    schoolCode,
    schoolName,
    classNo: '3',
    period: '初中',
    beginTime: [year, 9],
    endTime: [year + 3, 6],
  });
  const schools = () =>
    getUserEducationList(state(), NEWCOMER).map(({schoolName, isDefault}) => [schoolName, isDefault]);
  await changeTo(NEWCOMER);
  await store.dispatch(fetchUserAchvDatas({userId: NEWCOMER}));
  expect(getUserAchvDatas(state(), NEWCOMER)).toMatchObject({hasSchool: false, groups: []});

  await store.dispatch(addEducationRecord(school('S001', '纸鹤中学', 2022)));
  expect(getUserAchvDatas(state(), NEWCOMER)).toMatchObject({hasSchool: true, groups: [{groupName: '纸鹤中学'}]});
  expect(userDetailById(state(), NEWCOMER)).toMatchObject({
    school: '纸鹤中学',
    grade: '初中',
    campus: idFromName('纸鹤中学'),
  });
  await store.dispatch(addEducationRecord(school('S002', '潮声中学', 2025)));
  const [{objectId: educationId}, {objectId: first}] = getUserEducationList(state(), NEWCOMER);
  await store.dispatch(setDefaultSchool({schoolCode: 'S002', educationId}));
  expect(userDetailById(state(), NEWCOMER).school).toBe('潮声中学');
  expect(schools()).toEqual([
    ['潮声中学', true],
    ['纸鹤中学', false],
  ]);
  const remove = (params: any) => store.dispatch(deleteEducationRecord(params));
  expect(await outcome(remove, {educationId})).toMatchObject({ok: false});
  await store.dispatch(fetchUserEducationRecord({userId: NEWCOMER}));
  expect(schools()).toHaveLength(2);

  await changeTo(XIAOMAN);
  await store.dispatch(fetchUserEducationRecord({userId: NEWCOMER}));
  expect(schools()).toEqual([['潮声中学', true]]);
  await changeTo(NEWCOMER);
  await store.dispatch(deleteEducationRecord({educationId: first}));
  await store.dispatch(fetchUserEducationRecord({userId: NEWCOMER}));
  expect(schools()).toEqual([['潮声中学', true]]);
});

test('profiles, medals and stars are fetched as the backend stores them', async () => {
  await changeTo(XIAOMAN);
  await store.dispatch(updateUserInfo({nickname: '满满', gender: '1', personalSign: '早', type: 'other'}));
  await store.dispatch(fetchUserInfo({userId: XIAOMAN}));
  expect(userInfoById(state(), XIAOMAN)).toMatchObject({nickname: '满满', gender: 1, type: 'other'});
  expect(userDetailById(state(), XIAOMAN)).toMatchObject({personalSign: '早', school: '纸鹤中学'});
  await store.dispatch(fetchUserMedal({userId: XIAOMAN}));
  expect(getUserMedal(state(), XIAOMAN).map(({name}) => name)).toEqual(['笔耕不辍']);
  await store.dispatch(fetchStar());
  expect(getStarInfo(state())).toMatchObject({starInfo: {termCnt: 24}, starUserInfo: {nickname: '满满'}});
  await store.dispatch(fetchTermStars({page: 0}));
  expect(getStarList(state()).map(({starInfo}) => starInfo.termCnt)).toEqual(
    Array.from({length: 20}, (_, place) => 24 - place),
  );
});

test('permissions depend on the editor role, and only higher roles can grant roles and points', async () => {
  const role = async () => {
    await store.dispatch(fetchUserPermissions({userId: NEWCOMER}));
    return [getUserEditorRole(state(), NEWCOMER), haveWriteReviewPerm(getUserPermissions(state(), NEWCOMER))];
  };
  const grant = {userIds: [NEWCOMER], roleName: 'Level1'} as const;
  const give = {userId: NEWCOMER, point: 30, desc: '征文一等奖'};
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  await changeTo(TEACHER);
  expect(await store.dispatch(fetchAuthorizedRoleList())).toEqual([]);
  await store.dispatch(grantEditorRoleToUsers({...grant, userIds: [NEWCOMER]}));
  expect(await outcome(bindActionCreator(manageIntegral, store.dispatch), give)).toMatchObject({ok: false});
  warn.mockRestore();
  expect(await role()).toEqual(['Level0', false]);

  await changeTo(idFromName('站长老周'));
  expect(await store.dispatch(fetchAuthorizedRoleList())).toHaveLength(6);
  await store.dispatch(grantEditorRoleToUsers({...grant, userIds: [NEWCOMER]}));
  await store.dispatch(manageIntegral(give));
  await store.dispatch(manageIntegral({...give, point: -10, desc: '重复领取'}));
  expect(await role()).toEqual(['Level1', true]);

  await changeTo(NEWCOMER);
  await store.dispatch(fetchUserIntegralDetails({userId: NEWCOMER}));
  expect(getUserIntegralDetails(state(), NEWCOMER).map(({desc, point}) => [desc, point])).toEqual([
    ['重复领取', -10],
    ['征文一等奖', 30],
  ]);
  expect(userDetailById(state(), NEWCOMER)).toMatchObject({cumulativePoint: 30, availablePoint: 20});
  const ranking = {statType: 'integral', period: 'monthly', page: 0};
  await store.dispatch(fetchStatDataRankList({...ranking, limit: 100}));
  expect(getStatDataRankList(state(), ranking).datas).toContainEqual({userId: NEWCOMER, rankValue: 30});

  await store.dispatch(submitTeacherIdentifyInfo({userId: NEWCOMER, desc: '实习老师', imageList: []}));
  expect(userDetailById(state(), NEWCOMER).teacherIdentifiedStatus).toBe('in_review');
});
