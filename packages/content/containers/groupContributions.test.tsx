import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {GroupContainer} from './GroupContainer';
import {mountAs} from './mounting.fixture';
import {UserManageGroupContainer} from './UserManageGroupContainer';

const COLUMN = groupId('海边来信');

test.each([
  ['a reader of a column sends a request', '林小满', {}, 'wexaSubmitApply'],
  ['the owner of a column contributes at once', '陆听潮', {}, 'wexaWrapContributeIntoGroups'],
  [
    'a reader contributes at once if the group accepts articles without approval',
    '林小满',
    {isAutoContribute: true},
    'wexaWrapContributeIntoGroups',
  ],
])('%s', async (_, nickname, more, func) => {
  const {backend, run} = await mountAs(nickname, GroupContainer, {groupId: COLUMN});
  await run('fetchGroupDetail', {groupId: COLUMN});
  await run('contributeFeed', {feedId: feedId('外婆的秤'), ...more});
  expect(callsOf(backend, func)).toHaveLength(1);
});

test('the groups that a user manages have the number of their open requests', async () => {
  const {viewProps, load} = await mountAs('陆听潮', UserManageGroupContainer);
  expect(await load()).toMatchObject({ok: true});
  expect(viewProps().groups).toContainEqual(
    expect.objectContaining({name: '海边来信', verifingCount: expect.any(Number)}),
  );
});
