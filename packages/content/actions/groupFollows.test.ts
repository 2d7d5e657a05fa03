/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {preloadData} from '@/packages/user/actions/preload';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {getUserFollowStatus} from '@/packages/user/selectors/people';
import {getFollowedGroupIdsByType, getGroupById, getUserApprovingCount} from '../model/group/selectors';
import {Group} from '../model/records/group/Group';
import {fetchUserApprovingCount, followGroup, unfollowGroup} from '.';
import {startContent} from './startContent.fixture';

const OWNER = '祝余';
const userId = idFromName(OWNER);
const READER = idFromName('苏木槿');
const own = {groupId: groupOf('草木小传')};
const other = {groupId: groupOf('海边来信')};

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent(OWNER));
});

const followed = (user = userId) => getFollowedGroupIdsByType(store.getState(), user, 'interest');
const status = (groupId: string) => getUserFollowStatus(store.getState(), groupId);

async function load({groupId}: {groupId: string}) {
  const groups = await runCloudFunc('wexaFetchGroupsByIdList', {groupIds: [groupId]});
  store.dispatch(action('ADD_GROUP_INFOS', {groupInfos: groups.map(Group.fromCloudFuncResult)}));
}

test('following a column changes its count, the user’s list and his follow status, and calls no callback', async () => {
  await load(other);
  const count = () => getGroupById(store.getState(), other.groupId).followerCount;
  const before = count();
  const onSuccess = jest.fn();
  expect(await store.dispatch(followGroup({...other, onSuccess}))).toEqual({point: 0});
  expect([count(), followed(), status(other.groupId)]).toEqual([before + 1, [other.groupId], 'followed']);

  const onFailed = jest.fn();
  backend.control.answer({func: 'wexaUnfollowGroup', error: {code: 403, message: '不行'}, times: 1});
  await store.dispatch(unfollowGroup({...other, onFailed}));
  expect([onFailed.mock.calls.length, count()]).toEqual([1, before + 1]);
  await store.dispatch(unfollowGroup({...other, onSuccess}));
  expect([count(), followed(), status(other.groupId)]).toEqual([before, [], 'noFollowRelation']);
  expect(onSuccess).not.toHaveBeenCalled();
});

test('a group that isn’t stored can be followed by its id', async () => {
  await store.dispatch(followGroup(other));
  expect(callsOf(backend, 'wexaFollowGroupByGroupId')[0].params).toMatchObject({followerList: [{id: userId}]});
  expect([followed(), status(other.groupId)]).toEqual([[other.groupId], 'followed']);
});

test('an owner who removes a follower still follows the column', async () => {
  await load(own);
  await store.dispatch(followGroup(own));
  await store.dispatch(fetchUserInfo({userId: READER}));
  expect(backend.db.first('GroupFollow', {group: own.groupId, user: READER})).toBeDefined();
  await store.dispatch(unfollowGroup({...own, userId: READER}));
  expect(backend.db.first('GroupFollow', {group: own.groupId, user: READER})).toBeUndefined();
  expect([followed(), status(own.groupId)]).toEqual([[own.groupId], 'followed']);
});

test('preloading fetches followed columns and running activities', async () => {
  const [plate] = await runCloudFunc('wexaFetchGroupsByIdList', {groupIds: [own.groupId]});
  backend.control.answer({func: 'wexaFetchActivityList', answer: {groupList: [plate]}});
  backend.db.create('GroupFollow', {group: other.groupId, user: userId});
  store.dispatch(preloadData({userId, preloadFuncs: ['fetchFollowedGroupIdsByType', 'fetchActivityList']}));
  await settle();
  expect(followed()).toContain(other.groupId);
  expect(getGroupById(store.getState(), own.groupId).name).toBe('草木小传');
});

test('the number of open requests is stored for the active user', async () => {
  backend.control.answer({func: 'wexaFetchGroupWhichCanManage', answer: {data: 3, isShowButton: true}});
  expect(await store.dispatch(fetchUserApprovingCount())).toEqual({data: 3, isShowButton: true});
  expect(getUserApprovingCount(store.getState())).toBe(3);
});
