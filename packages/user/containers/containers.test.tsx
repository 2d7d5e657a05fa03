import {act, render} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '../actions/session';
import {callsOf, startUserStore} from '../actions/startUserStore.fixture';
import {IntegralDetailContainer} from './IntegralDetailContainer';
import {MainContainer} from './MainContainer';
import {PermissionContainer} from './PermissionContainer';
import {RegisterContainer} from './RegisterContainer';
import {StatDataListContainer} from './StatDataListContainer';
import {UserProfileContainer} from './UserProfileContainer';

const ME = idFromName('林小满');

async function setUp(Container: ComponentType<any>, props: object = {}) {
  const {backend, store} = await startUserStore();
  let given: any;
  const View = (received: any) => {
    given = received;
    return null;
  };
  render(
    <Provider store={store as any}>
      <Container component={View} {...props} />
    </Provider>,
  );
  const run = <R,>(work: () => R | Promise<R>) => act(async () => work()) as Promise<R>;
  const logIn = () => run(() => store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD})));
  return {backend, store, view: () => given, run, logIn};
}

test('a visitor has no permissions, and an author those for his own articles', async () => {
  const {view, logIn, store, run} = await setUp(PermissionContainer, {isCreator: true});
  const rights = () => Object.keys(view()).filter(name => name.startsWith('have') && view()[name]);
  expect(rights()).toEqual([]);
  expect(view()).not.toHaveProperty('permissions');
  await logIn();
  await run(() => store.dispatch({type: 'ON_PERMISSION_LOADED', payload: {userId: ME, perms: {permissions: {}}}}));
  expect(rights().sort()).toEqual([
    'haveChangeArticleTypePerm',
    'haveDeleteArticlePerm',
    'haveDeleteCommentPerm',
    'haveDeleteReviewPerm',
    'haveEditArticlePerm',
    'havePostArticleIntoGroupPerm',
  ]);
});

test('a profile shows the caller’s data until the user is stored', async () => {
  const known = {id: ME, nickname: '小满'};
  const {view, run} = await setUp(UserProfileContainer, {userId: ME, userInfo: known});
  expect(view()).toMatchObject({userInfo: known, editorRole: 'Level0', commentList: [], isCurrentUser: false});
  await run(() => view().fetchUserInfo({userId: ME}));
  expect(view().userInfo.nickname).toBe('林小满');
  expect(view().userDetail.school).toBe('纸鹤中学');
});

test('the first page of a ranking replaces the list, and later ones are appended', async () => {
  const {view, run, backend} = await setUp(StatDataListContainer, {statType: 'integral', period: 'monthly'});
  const user = {objectId: ME, nickname: '林小满', detail: {objectId: 'd1', userId: ME, school: '纸鹤中学'}};
  for (const [page, rows, userId] of [
    [0, 1, ME],
    [1, 2, 'next'],
    [0, 1, ME],
  ] as const) {
    const rankList = [{userId, rankValue: 7, user}];
    backend.control.answer({func: 'wexaFetchUserStatRankList', answer: {totalCnt: 2, rankList}, times: 1});
    expect(await run(() => view().fetchDatas({page, noCache: true}))).toEqual({length: 1});
    expect(view().datas).toHaveLength(rows);
  }
  expect(view().datas[0]).toMatchObject({rankValue: 7, user: {nickname: '林小满'}, detail: {school: '纸鹤中学'}});
});

test('the point history counts its loaded entries and then fetches older ones', async () => {
  const {view, run, backend, logIn} = await setUp(IntegralDetailContainer, {userId: ME});
  await logIn();
  const entry = (day: number) => ({objectId: `p${day}`, point: 1, createdAt: `2026-01-${day}T00:00:00.000Z`});
  const answer = (days: number[]) =>
    backend.control.answer({
      func: 'wexaFetchUserIntegralDetails',
      answer: {integralDetails: days.map(entry), cumulativePoint: 30, availablePoint: 20, totalCnt: 12},
    });
  answer([30, 29, 28, 27, 26, 25, 24, 23, 22, 21]);
  await run(() => view().refreshDatas());
  await settle();
  expect(view().loadedCount).toBe(10);
  expect(callsOf(backend, 'wexaGetUserPermissions')).toHaveLength(0);
  answer([20, 19]);
  expect(await run(() => view().loadMoreDatas())).toMatchObject({length: 2, moreDatas: false});
  expect(view()).toMatchObject({loadedCount: 12, userDetail: {availablePoint: 20}});
  expect(view().integralDetails).toHaveLength(12);
  expect(callsOf(backend, 'wexaFetchUserIntegralDetails')[1].params).toMatchObject({minTime: entry(21).createdAt});
  await run(() => view().fetchDatas());
  expect(callsOf(backend, 'wexaGetUserPermissions')).toHaveLength(1);
});

test('plain functions among the bound actions return their own results', async () => {
  const registration = await setUp(RegisterContainer);
  expect(registration.view().getAddUserListActions({})).toEqual([]);
  expect(registration.view().registerViaMobile).toBeInstanceOf(Function);
  const main = await setUp(MainContainer, {injectedActions: {logOut: () => ({type: 'INJECTED'})}});
  expect(main.view()).toMatchObject({isUserLogined: false, profiles: {}});
  expect(main.view().logOut()).toMatchObject({type: 'INJECTED'});
});
