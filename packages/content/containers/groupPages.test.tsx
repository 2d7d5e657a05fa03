import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {action} from '@/packages/common/actions';
import {GroupContainer} from './GroupContainer';
import {GroupMembersContainer} from './GroupMembersContainer';
import {GroupSpecialUserListContainer} from './GroupSpecialUserListContainer';
import {GroupUserPubCountListContainer} from './GroupUserPubCountListContainer';
import {mountAs} from './mounting.fixture';
import {SimpleGroupContainer} from './SimpleGroupContainer';

const CLASS = groupId('初中2班', '纸鹤中学');
const COLUMN = groupId('海边来信');
const SCHOOL = groupId('纸鹤中学');

test('a class page provides the user’s roles and the members found, and re-renders only for its own changes', async () => {
  const own = {groupId: CLASS, getMembDetailInfo: true, searchKey: '果'};
  const {dispatch, view, viewProps, run} = await mountAs('林小满', GroupContainer, own);
  await run('fetchGroupDetail', {groupId: CLASS});
  expect(viewProps()).toMatchObject({
    site: {id: CLASS, name: '初中2班', inviteCode: 'CR2A'},
    isGroupOwner: false,
    isGroupAdmin: false,
    isGroupEditor: false,
    isGroupMember: true,
    activeUserId: idFromName('林小满'),
    penName: '',
    joinGroupAPCount: -1,
    applyStatus: undefined,
    creator: {nickname: '沈砚秋'},
    membDetailInfos: [{userInfo: {nickname: '唐果'}, membInfo: {isOwner: false}, detailInfo: {classNo: '2'}}],
  });
  const drawn = view.mock.calls.length;
  await dispatch(action('ADD_GROUP_INFOS', {groupInfos: [{id: COLUMN, name: '另一个'}]}));
  expect(view.mock.calls).toHaveLength(drawn);
});

test('a SuperAdmin has all roles in every group', async () => {
  const {dispatch, viewProps, run} = await mountAs('站长老周', GroupContainer, {groupId: COLUMN});
  await run('fetchGroupDetail', {groupId: COLUMN});
  const roles = () => [viewProps().isGroupOwner, viewProps().isGroupAdmin, viewProps().isGroupEditor];
  expect(roles()).toEqual([false, false, false]);
  const perms = {permissions: {}, editorRole: 'SuperAdmin'};
  await dispatch({type: 'ON_PERMISSION_LOADED', payload: {userId: idFromName('站长老周'), perms}});
  expect(roles()).toEqual([true, true, true]);
});

test('an injected `createGroup` replaces the container’s action, an injected `fetchUserInfo` doesn’t', async () => {
  const injectedActions = {createGroup: () => 'injected', fetchUserInfo: () => 'injected'};
  const {viewProps} = await mountAs('林小满', GroupContainer, {groupId: COLUMN, injectedActions});
  expect(viewProps().createGroup()).toBe('injected');
  expect(viewProps().fetchUserInfo({userId: idFromName('唐果')})).toBeInstanceOf(Promise);
});

test('members are sorted by role, or by the number of words that they have written', async () => {
  const {viewProps, run} = await mountAs('林小满', GroupMembersContainer, {groupId: CLASS});
  expect(await run('fetchDatas', {page: 0, count: 20})).toMatchObject({ok: true, value: {length: 4, totalCnt: 4}});
  const names = () => viewProps().datas.map(({userInfo}: any) => userInfo.nickname);
  expect(names()[0]).toBe('沈砚秋');

  const sorted = await mountAs('林小满', GroupMembersContainer, {groupId: CLASS, sortBy: 'wordCnt', sortOrder: 'asc'});
  await sorted.run('fetchDatas');
  const counts = sorted.viewProps().datas.map(({detailInfo}: any) => detailInfo.wordCount);
  expect(counts).toEqual([...counts].sort((one, other) => one - other));
  expect(new Set(counts).size).toBeGreaterThan(1);
});

test.each([
  ['followers of a column', GroupSpecialUserListContainer, {groupId: COLUMN, groupType: 'interest'}, 'member'],
  ['users of a school', GroupSpecialUserListContainer, {groupId: SCHOOL, groupType: 'campus'}, 'rankValue'],
  ['authors of a group', GroupUserPubCountListContainer, {groupId: SCHOOL}, 'pubCount'],
])('%s load page by page, and stay when the next page fails', async (_, Container, own, field) => {
  const {backend, viewProps, run} = await mountAs('林小满', Container, own);
  const page = {page: 0, limit: 10, pagingMode: 'pageLoad'};
  const {value}: any = await run('fetchDatas', page);
  expect(viewProps().datas).toHaveLength(value.length);
  expect(viewProps().datas[0]).toMatchObject({userInfo: {nickname: expect.any(String)}, [field]: expect.anything()});
  expect(viewProps().totalCnt).toBe(value.totalCnt);
  for (const func of ['FetchGroupSpecialMember', 'FetchSchoolfellow', 'FetchGroupPublishUserList']) {
    backend.control.answer({func: `wexa${func}`, error: {code: 1, message: '忙'}});
  }
  expect(await run('fetchDatas', {...page, page: 1})).toMatchObject({ok: false});
  expect(viewProps().datas).toHaveLength(value.length);
});

test('SimpleGroupContainer provides a group and the user’s roles in it', async () => {
  const own = {params: {groupId: COLUMN}, injectedProps: {loud: () => '响'}};
  const {viewProps, run} = await mountAs('陆听潮', SimpleGroupContainer, own);
  await run('fetchGroupDetail', {groupId: COLUMN});
  expect(viewProps()).toMatchObject({group: {name: '海边来信'}, isGroupOwner: true, isGroupAdmin: true, loud: '响'});
});
