import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {feedId} from '@/backend/situations/articles';
import {groupId} from '@/backend/situations/groups';
import {outcome} from '@/packages/common/outcome';
import {callsOf} from '@/packages/user/actions/testing';
import {startContent} from '../actions/testing';
import {GroupContainer} from './GroupContainer';
import {UserManageGroupContainer} from './UserManageGroupContainer';

const COLUMN = groupId('海边来信');

async function show(nickname: string, Container: ComponentType<any>, own: object) {
  const {backend, store} = await startContent(nickname);
  const view = jest.fn((_given: any) => null);
  const given = () => view.mock.lastCall![0];
  render(
    <Provider store={store as any}>
      <Container component={view} {...own} />
    </Provider>,
  );
  const run = (name: string, params = {}) => act(() => outcome(given()[name], params));
  return {backend, given, run};
}

test.each([
  ['who only reads a column applies', '林小满', {}, 'wexaSubmitApply'],
  ['who runs it contributes', '陆听潮', {}, 'wexaWrapContributeIntoGroups'],
  ['an open group takes it from everybody', '林小满', {isAutoContribute: true}, 'wexaWrapContributeIntoGroups'],
])('%s', async (_, nickname, more, func) => {
  const {backend, run} = await show(nickname, GroupContainer, {groupId: COLUMN});
  await run('fetchGroupDetail', {groupId: COLUMN});
  await run('contributeFeed', {feedId: feedId('外婆的秤'), ...more});
  expect(callsOf(backend, func)).toHaveLength(1);
});

test('the groups that somebody manages come with their open requests', async () => {
  const {given, run} = await show('陆听潮', UserManageGroupContainer, {});
  expect(await run('fetchDatas')).toMatchObject({ok: true});
  expect(given().groups).toContainEqual(expect.objectContaining({name: '海边来信', verifingCount: expect.any(Number)}));
});
