import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {OverlayHost} from '@/app/components/overlays/OverlayHost';
import {hideOverlay, isOverlayShown} from '@/app/components/overlays/overlayStore';
import {HELP_ARTICLES} from '@/app/environment';
import {open} from '@/app/router';
import {PressGuard} from '@/app/router/PressGuard';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as idOfFeed} from '@/backend/seeds/articles';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {fetchFeedContent} from '@/packages/content/actions';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import ContributeRecordScene from './records/ContributeRecordScene';
import FeedStarRecordScene from './records/FeedStarRecordScene';
import FeedEditRecordScene from './versions/FeedEditRecordScene';

jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));

const feedId = idOfFeed('外婆的秤');

async function show(reader: string, page: ReactElement, prepare?: (backend: Backend) => void) {
  const {store, backend} = await startContent(reader);
  prepare?.(backend);
  await store.dispatch(fetchUserPermissions({userId: idFromName(reader)}));
  await store.dispatch(fetchFeedContent({feedId} as any));
  render(<Provider store={store as any}>{page}</Provider>);
  await settle();
  return backend;
}

// a dialog that is still closing would hide the next page
afterEach(() => hideOverlay('dialog'));

const countOf = (text: string | RegExp) => screen.queryAllByText(text).length;

test.each([
  ['林小满', 2],
  ['站长老周', 2],
  ['许多多', 0],
])('%s may look at %s of the other versions', async (reader, versions) => {
  await show(reader, <FeedEditRecordScene feedId={feedId} />);
  expect([countOf('当前版本'), countOf('查看版本')]).toEqual([1, versions]);
  expect(screen.getByText('林小满(作者) 发布了文章')).toBeTruthy();
});

test('the page is covered until the backend has restored a version', async () => {
  const page = (
    <>
      <FeedEditRecordScene feedId={feedId} />
      <OverlayHost />
    </>
  );
  const backend = await show('站长老周', page);
  fireEvent(screen.getByText('林小满(作者) 发布了文章'), 'longPress');
  const [, {operations}] = jest.mocked(open).mock.lastCall as any;
  act(() => operations[0].event());
  const release = delayResponse(backend, {func: 'wexaRecoverFeedVersion'});
  await act(async () => fireEvent.press(screen.getByText('确定')));
  expect(isOverlayShown('sheet')).toBe(true);
  await release();
  expect(isOverlayShown('sheet')).toBe(false);
});

test.each([
  // an administrator can remove the article only from plates and columns, which are two of its groups
  ['站长老周', 2],
  ['许多多', 1],
  ['唐果', 0],
])('%s may remove the article from %s of its groups', async (reader, groups) => {
  await show(reader, <ContributeRecordScene feedId={feedId} />);
  expect(screen.getByText('成长习作')).toBeTruthy();
  expect(countOf('移除投稿')).toBe(groups);
});

test('presses are ignored after the buttons for removing the article have moved', async () => {
  const acceptsPresses = () => waitFor(() => expect(screen.queryByTestId('cover')).toBeNull());
  let release = async () => {};
  const page = (
    <PressGuard>
      <ContributeRecordScene feedId={feedId} />
      <OverlayHost />
    </PressGuard>
  );
  const backend = await show('站长老周', page, held => {
    release = delayResponse(held, {func: 'wexaFetchContributeRecordStatus', times: 2});
  });
  await acceptsPresses();
  expect(countOf('移除投稿')).toBe(0);
  await release();
  expect(countOf('移除投稿')).toBe(2);
  screen.getByTestId('cover');

  const calls = backend.control.calls().length;
  fireEvent.press(screen.getAllByText('移除投稿')[0]);
  release = delayResponse(backend, {func: 'wexaDeleteContributionByFeedId'});
  await act(async () => fireEvent.press(screen.getByText('确定')));
  await acceptsPresses();
  await release();
  expect(countOf('移除投稿')).toBe(1);
  screen.getByTestId('cover');
  // the remaining record isn't mounted again, which would hide its buttons until its status is fetched
  const funcs = backend.control.calls().map(({func}) => func);
  expect(funcs.slice(calls)).not.toContain('wexaFetchContributeRecordStatus');
});

test.each([
  ['wexaFetchFeedReviews', FeedStarRecordScene, /评星人数/, '总评星数 10  ·  评星人数 2'],
  ['wexaFetchFeedContributeGroups', ContributeRecordScene, '成长习作', '成长习作'],
])('without a response from %s the page shows no counts, and can be reloaded', async (func, Page, unknown, known) => {
  const refuse = ({control}: Backend) => control.answer({func, error: {code: 1, message: 'refused'}});
  const backend = await show('许多多', <Page feedId={feedId} />, refuse);
  expect(countOf(unknown)).toBe(0);
  backend.control.answer({func});
  fireEvent.press(screen.getByText('点击重新加载'));
  expect(await screen.findByText(known)).toBeTruthy();
});

test('the local backend has the article that explains the stars', () => {
  expect(HELP_ARTICLES.stars).toBe(idOfFeed('评星说明'));
});
