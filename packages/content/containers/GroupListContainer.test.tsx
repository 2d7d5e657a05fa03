import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {GroupListContainer, type GroupListProps} from './GroupListContainer';
import {mountAs} from './mounting.fixture';

async function showGroups(own: GroupListProps) {
  const {backend, viewProps, load} = await mountAs('林小满', GroupListContainer, own);
  return {backend, load, names: () => [...viewProps().groups].map(({name}) => name)};
}

const plate = groupId('成长习作');

test.each<[GroupListProps, string]>([
  [{dataType: 'taggedGroups'}, '教室第三排'],
  [{dataType: 'recommendGroups'}, '海边来信'],
  [{dataType: 'latestGroups'}, '教室第三排'],
  [{dataType: 'hotGroups', tag: plate}, '教室第三排'],
  [{dataType: 'typedUserGroups', groupType: 'classSite', sortedByCreator: true}, '初中2班'],
  [{dataType: 'followedGroups'}, '海边来信'],
  [{dataType: 'taggedPlates', tag: '随笔'}, '成长习作'],
  [{dataType: 'groupRecGroups', groupId: plate, itemCnt: 20}, '抽屉里的小诗'],
  [{dataType: 'plateRelatedGroups', groupId: plate}, '教室第三排'],
  [{dataType: 'campusList'}, '纸鹤中学'],
  [{dataType: 'activityList'}, '厨房里的秘密'],
  [{dataType: 'activityList', expiredFlag: true}, '三百字小小说'],
  [{dataType: 'userActivities', userId: idFromName('林小满')}, '会说话的旧东西'],
  [{dataType: 'userActivities'}, '会说话的旧东西'],
])('the list %p contains %p', async (own, expected) => {
  const {load, names} = await showGroups(own);
  const {ok, value} = await load({page: 0, pagingMode: 'pageLoad'});
  expect(ok).toBe(true);
  expect(names()).toContain(expected);
  expect(names().length).toBeGreaterThanOrEqual(value.length);
});

test('a list keeps its groups when the next page fails to load', async () => {
  const {backend, load, names} = await showGroups({dataType: 'latestGroups', itemCnt: 2});
  await load();
  const before = names();
  expect(before).toHaveLength(2);
  backend.control.answer({func: 'wexaFetchLatestGroupsByType', error: {code: 1, message: '忙'}});
  expect(await load({page: 1})).toMatchObject({ok: false, error: {code: 1}});
  expect(names()).toEqual(before);
});
