import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {asDoubleTap, createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {forwardEntriesOf} from '@/backend/writing/counts';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import FeedDetailScene from './FeedDetailScene';

const mockPlace = {isShowing: true};
const mockScene = {key: 'FEED_DETAIL', id: 's1', isShowing: () => mockPlace.isShowing};
const mockMoves = new Set<() => void>();
jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn(), hideGuide: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  useIsShowing: () =>
    jest.requireActual('react').useSyncExternalStore(
      (listener: () => void) => mockMoves.add(listener) && (() => mockMoves.delete(listener)),
      () => mockPlace.isShowing,
    ),
}));

const ARTICLE = feedId('外婆的秤');
const AROUND = [
  'wexaFetchFeedReviews',
  'wexaFetchFeedContributeGroups',
  'wexaFetchFeedDeluxeLikeCountDetail',
  'wexaFetchCommentsByParent',
];

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const countOf = (text: string | RegExp) => screen.queryAllByText(text).length;
const press = async (text: string) => {
  fireEvent.press(screen.getAllByText(text)[0]);
  await settle();
};

/** Simulates leaving the page, or returning to it. */
async function move(isShowing: boolean) {
  mockPlace.isShowing = isShowing;
  await act(async () => mockMoves.forEach(listener => void listener()));
  await settle();
}

async function read(nickname: string) {
  const userId = idFromName(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserPermissions({userId}));
  render(
    <Provider store={store as any}>
      <FeedDetailScene feedId={ARTICLE} feedType="article" />
    </Provider>,
  );
  await settle(700);
}

async function menu() {
  await act(async () => void fireEvent.press(screen.getByLabelText('更多')));
  return ['点评评星', '收藏文章', '取消收藏', '举报文章'].filter(text => countOf(text));
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  mockPlace.isShowing = true;
  backend = await createTestBackend();
  store = createAppStore();
});

test.each([
  ['late', {delay: 5000}],
  ['refused', {error: {code: 1, message: 'refused'}}],
  ['empty', {answer: {}}],
  ['malformed', {answer: {datas: 'x'}}],
])('a reviewer can not overwrite his review while it is not loaded: the response is %s', async (_kind, planned) => {
  const func = 'wexaFetchFeedReviews';
  backend.control.answer({func, ...planned});
  await read('沈砚秋');
  expect(['写点评', /条点评/, '暂时还没有点评'].map(countOf)).toEqual([0, 0, 0]);
  expect(await menu()).toEqual(['取消收藏', '举报文章']);
  if ('delay' in planned) return;

  backend.control.answer({func});
  await press('点击重新加载');
  expect(['写点评', '2条点评', '我的点评', '点击重新加载'].map(countOf)).toEqual([0, 1, 1, 0]);
});

test('reviews, comments and gifts show no counts before they are loaded, and one press reloads all of them', async () => {
  const whole = 'wexaFetchFeedContent';
  backend.control.answer({func: whole, error: {code: 1, message: 'refused'}});
  await read('沈砚秋');
  expect([/收到0/, /^0(?!\d)/, '暂时还没有评论', '暂时还没有点评', '写点评'].map(countOf)).toEqual([0, 0, 0, 0, 0]);
  expect(await menu()).toEqual(['举报文章']);

  backend.control.answer({func: whole});
  for (const func of AROUND) backend.control.answer({func, error: {code: 1, message: 'refused'}});
  await press('点击重新加载');
  expect([/收到0/, /^0(?!\d)/, '暂时还没有评论', '写点评'].map(countOf)).toEqual([0, 0, 0, 0]);

  for (const func of AROUND) backend.control.answer({func});
  await press('点击重新加载');
  expect(['点击重新加载', '我的点评', '收录至', '6条评论'].map(countOf)).toEqual([0, 1, 1, 1]);
  expect(countOf(/收到\d/)).toBeGreaterThan(2);
  expect(await menu()).toEqual(['点评评星', '取消收藏', '举报文章']);
  expect(backend.control.calls().filter(({func}) => func === whole)).toHaveLength(2);
});

test('deleting a review deletes its comments, and no others', async () => {
  const review = backend.db.first('Review', {parent: ARTICLE, creator: idFromName('沈砚秋')})!.objectId;
  const said = {parentId: review, parentType: 'review', rootId: review, rootType: 'review'} as const;
  backend.db.create('Comment', {...said, creator: idFromName('唐果'), text: '好', abstract: '好', atUsers: []});
  await read('沈砚秋');
  expect(countOf('评论 (6)')).toBe(1);
  await press('我的点评');
  const {onDeleteComment} = jest.mocked(open).mock.lastCall![1] as {onDeleteComment: () => void};
  await act(async () => onDeleteComment());
  await settle();
  expect(['我的点评', '评论 (6)', '写点评'].map(countOf)).toEqual([0, 1, 1]);
});

test('a double tap looks up a tag once, and the result does not open over another page', async () => {
  const func = 'wexaFetchMatchedLibTags';
  await read('许多多');
  const [tag] = backend.db.getOrThrow('Feed', ARTICLE).tags;
  await asDoubleTap(async () => {
    fireEvent.press(screen.getByText(tag));
    await press(tag);
  });
  expect(open).toHaveBeenCalledTimes(1);
  const arrive = delayResponse(backend, {func});
  fireEvent.press(screen.getByText(tag));
  mockPlace.isShowing = false;
  await arrive();
  expect(open).toHaveBeenCalledTimes(1);
});

test('returning to the article updates its counts, and is not counted as another reading', async () => {
  await read('许多多');
  const forwards = forwardEntriesOf(backend.db, ARTICLE).length;
  expect(countOf(`转发 (${forwards})`)).toBe(1);
  const entry = {type: 'repostFeed', content: ARTICLE, inboxType: 'timeline', source: idFromName('唐果')} as const;
  backend.db.create('Status', {...entry, owner: entry.source, messageId: 9999});
  await act(async () => void store.dispatch({type: 'REQUEST_CACHE_CLEAR'} as any));
  await move(false);
  await move(true);
  expect(countOf(`转发 (${forwards + 1})`)).toBe(1);
  expect(backend.control.calls().filter(({func}) => func === 'wexaFetchFeedContent')).toHaveLength(1);
});
