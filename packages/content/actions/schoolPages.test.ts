/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import * as groups from '../model/group/selectors';
import {getStatDataRankList} from '../model/group/selectors/schools';
import * as actions from '.';
import {expectChange} from './changing.fixture';
import {startContent} from './startContent.fixture';

let backend: Backend;
let store: TestStore;
const state = () => store.getState();
const start = async (nickname: string) => {
  ({backend, store} = await startContent(nickname));
};
const tried = () => ({backend, store});

const CLASS = {groupId: groupOf('初中2班', '纸鹤中学')};
const SCHOOL = {groupId: groupOf('纸鹤中学')};
const OTHER = {groupId: groupOf('潮声中学')};

test('a teacher writes a notice and deletes it', async () => {
  await start('沈砚秋');
  const {groupId} = CLASS;
  const notices = () =>
    plain<{objectId: string; content: string}[]>(groups.getGroupById(state(), groupId).groupNotices);
  expect(await store.dispatch(actions.fetchGroupNotice({groupId, pagingMode: 'pageLoad'}))).toMatchObject({length: 3});
  const written = {groupId, content: '下午去操场写雨', creator: idFromName('沈砚秋')};
  await expectChange(tried(), 'wexaAddGroupNotice', actions.addGroupNotice, written);
  expect(notices().map(({content}) => content)).toEqual([
    written.content,
    ...notices()
      .slice(1)
      .map(({content}) => content),
  ]);
  expect(notices()).toHaveLength(4);
  const {objectId: noticeId} = notices()[0];
  await expectChange(tried(), 'wexaDeleteGroupNotice', actions.deleteGroupNotice, {groupId, noticeId});
  expect(notices()).toHaveLength(3);
  for (const content of [' ', '长'.repeat(101)]) {
    expect(await outcome(bindActionCreator(actions.addGroupNotice, store.dispatch), {groupId, content})).toMatchObject({
      ok: false,
    });
  }
  expect(backend.db.count('GroupNotice', {group: groupId})).toBe(3);
});

test('students can fetch the notices of their class in pages, but not write any', async () => {
  await start('林小满');
  const {groupId} = CLASS;
  const page = (number: number) =>
    store.dispatch(
      actions.fetchGroupNoticeFeeds({groupId, page: number, limit: 10, pagingMode: number ? 'pullLoad' : 'pageLoad'}),
    );
  expect([await page(0), await page(1)]).toMatchObject([{length: 10, totalCnt: 12}, {length: 2}]);
  const rows: any = groups.getGroupInfoById(state(), groupId).groupNoticeFeeds.toArray();
  expect(rows).toHaveLength(12);
  expect(rows[0]).toMatchObject({
    feed: {title: '周五的作文课改在图书馆'},
    creator: {nickname: '沈砚秋'},
    member: {isOwner: true},
  });
  const write = outcome(bindActionCreator(actions.addGroupNotice, store.dispatch), {groupId, content: '放假啦'});
  expect(await write).toMatchObject({ok: false, error: {code: 403}});
});

test('a teacher can make a member the star of the class, and undo it', async () => {
  await start('沈砚秋');
  await store.dispatch(actions.fetchGroupsByIdList({groupIds: [CLASS.groupId]}));
  const star = () => groups.getGroupById(state(), CLASS.groupId).siteStarMem;
  const userId = idFromName('林小满');
  await expectChange(tried(), 'wexaSetClassGroupStar', actions.setSiteClassStar, {...CLASS, userId});
  expect(star()).toBe(userId);
  await expectChange(tried(), 'wexaCancelSiteClassStar', actions.cancelSiteClassStar, CLASS);
  expect([star(), backend.db.getOrThrow('Group', CLASS.groupId).siteStarMem]).toEqual([undefined, undefined]);
  const stranger = {...CLASS, userId: idFromName('陆听潮')};
  expect(await outcome(bindActionCreator(actions.setSiteClassStar, store.dispatch), stranger)).toMatchObject({
    ok: false,
  });
});

test('updating a school changes only the given fields', async () => {
  await start('裴远山');
  await store.dispatch(actions.fetchSchoolFullInfos(SCHOOL));
  const school = () => groups.schoolInfoById(state(), SCHOOL.groupId);
  expect([school().name, groups.getGroupById(state(), SCHOOL.groupId).name]).toEqual(['纸鹤中学', '纸鹤中学']);
  expect(groups.isGroupAdmin(state(), SCHOOL.groupId, idFromName('裴远山'))).toBe(true);
  const {memberCnt} = school();
  await expectChange(tried(), 'wexaUpdateSchoolBasicInfo', actions.updateSchoolBasicInfo, {
    ...SCHOOL,
    desc: '麻雀又来上课了。',
  });
  expect(school()).toMatchObject({desc: '麻雀又来上课了。', name: '纸鹤中学', memberCnt});
  await expect(store.dispatch(actions.updateSchoolBasicInfo({...OTHER, desc: '我们的'}))).rejects.toMatchObject({
    code: 403,
  });
  await store.dispatch(actions.fetchSchoolBasicInfos(OTHER));
  expect(groups.schoolInfoById(state(), OTHER.groupId).desc).toBe('从三楼的窗子能看见海。');
});

test('star schools can be fetched, and a new one can be chosen and described', async () => {
  await start('叶知微');
  const current = () => groups.getCurrentStarSchool(state());
  await store.dispatch(actions.fetchCurrentStarSchool());
  expect(current()).toMatchObject({schoolInfo: {name: '纸鹤中学'}, starInfo: {termCnt: 22, curStar: true}});
  const page = (number: number) =>
    store.dispatch(actions.fetchStarSchoolList({page: number, pagingMode: number ? 'pullLoad' : 'pageLoad'}));
  expect([await page(0), await page(1)]).toMatchObject([{length: 20, totalCnt: 22}, {length: 2}]);
  expect(groups.getStarSchoolList(state()).map(({starInfo}) => starInfo.termCnt)).toEqual(
    Array.from({length: 22}, (_, index) => 22 - index),
  );

  await store.dispatch(actions.searchSchoolGroup({searchKey: '潮声'}));
  await expectChange(tried(), 'wexaAddStar', actions.addStarSchool, OTHER);
  expect(current()).toMatchObject({schoolInfo: {name: '潮声中学'}, starInfo: {termCnt: 23}});
  expect(groups.getSearchList(state())).toMatchObject([
    {starSchoolDetailInfo: {isCurrentStar: true, totalStarCnt: 12}},
  ]);
  const starId = current().starInfo.id!;
  await expectChange(tried(), 'wexaUpdateSchoolStarDesc', actions.updateStarBaseInfo, {starId, desc: '海边的学校'});
  expect([current().starInfo.desc, backend.db.getOrThrow('SchoolStar', starId).desc]).toEqual([
    '海边的学校',
    '海边的学校',
  ]);

  backend.control.answer({func: 'wexaGetSuperStar', answer: []});
  const none = await outcome(bindActionCreator(actions.fetchCurrentStarSchool, store.dispatch), {noCache: true});
  expect(none).toEqual({ok: false, error: {message: 'no content'}});
  expect(current().starInfo.id).toBe(starId);
});

test('rankings of classes, schools and columns are fetched in pages', async () => {
  await start('林小满');
  const monthly = {statType: 'liveness', period: 'monthly'};
  const classes = {...monthly, groupType: 'classSite'} as const;
  const load = (params = {}) => store.dispatch(actions.fetchStatDataRankList({...classes, limit: 10, ...params}));
  const {length, totalCnt}: any = await load({page: 0, pagingMode: 'pageLoad'});
  expect(length).toBe(10);
  await load({page: 1});
  const ranking = getStatDataRankList(state(), classes);
  expect(ranking).toMatchObject({totalCnt});
  expect(ranking.datas).toHaveLength(20);
  expect(ranking.datas[0]).toEqual({groupId: expect.any(String), rankValue: expect.any(Number)});
  expect(groups.getGroupById(state(), ranking.datas[0].groupId).subType).toBe('classSite');
  backend.control.answer({func: 'wexaFetchGroupStatRankList', error: {code: 1, message: '忙'}, times: 1});
  expect(await load({page: 2})).toBeUndefined();
  expect(getStatDataRankList(state(), classes)).toBe(ranking);

  const areaCode = 'S001';
  await load({areaCode, limit: 20});
  const own = getStatDataRankList(state(), {...classes, areaCode}).datas;
  expect(new Set(own.map(({groupId}) => groups.getGroupById(state(), groupId).campus))).toEqual(new Set(['纸鹤中学']));
  for (const groupType of ['campus', 'interest'] as const) {
    await load({groupType});
    expect(getStatDataRankList(state(), {...monthly, groupType}).datas.length).toBeGreaterThan(1);
  }
  const summary = await store.dispatch(actions.fetchGroupLiveNessInfo({groupId: ranking.datas[1].groupId}));
  expect(summary).toMatchObject({monthly: {livenessRank: 2, liveness: ranking.datas[1].rankValue}});
  // `fetchGroupDetail` must return the same statistics as `fetchGroupLiveNessInfo`
  const {groupId} = ranking.datas[1];
  await store.dispatch(actions.fetchGroupDetail({groupId}));
  expect(groups.getGroupById(state(), groupId).statData).toEqual(summary);
});

test('a school’s banners and recommended teachers are fetched', async () => {
  await start('林小满');
  await store.dispatch(actions.fetchGroupBanners(SCHOOL));
  await store.dispatch(actions.fetchSchoolSquareBanners());
  const counts = [groups.getGroupBanners(state(), SCHOOL.groupId), groups.fetchSchoolSquareBanner(state())];
  expect(counts.map(({length}) => length)).toEqual([2, 1]);
  const teachers = await store.dispatch(actions.fetchRecommendTeachers({...SCHOOL, pagingMode: 'pageLoad'}));
  expect(teachers).toMatchObject({length: 2, totalCnt: 2});
  expect(groups.getGroupRecommendTeachers(state(), SCHOOL.groupId)).toMatchObject([
    {userInfo: {nickname: '沈砚秋'}, intro: '语文老师，每年和学生通信一百封。'},
    {userInfo: {nickname: '裴远山'}},
  ]);
});
