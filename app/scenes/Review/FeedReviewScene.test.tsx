import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {popIfShowing} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId as feedOf} from '@/backend/situations/articles';
import {testBackend} from '@/backend/testBackend';
import {bind} from '@/packages/common/Container';
import {fetchFeedContent, publishReview} from '@/packages/content/actions';
import {getUserFeedReview} from '@/packages/content/model/feed/draftViews';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/testing';
import FeedReviewScene from './FeedReviewScene';

const mockScene = {key: 'FEED_REVIEW', id: 's1', isShowing: () => true};
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
}));

const TEACHER = idOf('沈砚秋');
const feedId = feedOf('外婆的秤');

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const settle = (time = 100) => act(() => new Promise(resolve => setTimeout(resolve, time)));
const field = () => screen.queryByPlaceholderText('请输入点评');
const publish = () => fireEvent.press(screen.getByText('发布'));
const sent = () => callsOf(backend, 'wexaPostReview').map(({params}) => (params as any).content);

/** The teacher has read his review, which was rewritten on another device since. */
beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await testBackend();
  store = createAppStore();
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, TEACHER)}));
  await store.dispatch(fetchFeedContent({feedId}));
  await settle();
  const {article} = backend.db.first('Review', {parent: feedId, creator: TEACHER})!;
  backend.db.update('Article', article!, {content: '别处改过'});
});
afterEach(() => jest.useRealTimers());

const reviewHeld = () => getUserFeedReview(store.getState(), feedId, TEACHER)!;
const post = (params: any) => bind(publishReview, store.dispatch)(params);
const show = () =>
  render(
    <Provider store={store as any}>
      <FeedReviewScene feedId={feedId} feedType="article" review={reviewHeld()} publishReview={post} />
    </Provider>,
  );

test('a review that was rewritten elsewhere is changed from how it stands now', async () => {
  show();
  // what was typed now would be lost
  expect([Boolean(field()), screen.queryAllByLabelText('加载中').length]).toEqual([false, 1]);
  await settle();
  expect(field()!.props.value).toBe('别处改过');
  publish();
  await settle();
  expect([sent(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([[], 1]);
});

test.each([
  ['late', {delay: 60_000}],
  ['refused', {error: {code: 1, message: 'refused'}}],
  ['that it was deleted', {answer: {active: 0}}],
  ['without the text', {answer: {objectId: 'r1', score: 1}}],
])('where the answer is %s, the text that was read goes on', async (_kind, planned) => {
  const {content} = reviewHeld();
  backend.control.answer({func: 'wexaFetchCommentOrReviewById', ...planned});
  jest.useFakeTimers();
  show();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(content).toBeTruthy();
  expect(field()!.props.value).toBe(content);
});

test('a text that could not be sent comes first', async () => {
  backend.control.answer({func: 'wexaPostReview', error: {code: 403, message: 'refused'}, times: 1});
  const text = {content: '没发出去', abstract: '没发出去', reviewScore: 4, atUsers: []};
  await post({feedId, feedType: 'article', title: '', ...text});
  show();
  await settle();
  expect(field()!.props.value).toBe('没发出去');
});

test('a second press that comes after the answer, before the page has closed, sends nothing', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '很好');
  jest.useFakeTimers();
  publish();
  // the answer has come, and the page waits for its last words
  for (let step = 0; step < 1000 && !jest.mocked(showToast).mock.calls.length; step++) await act(async () => undefined);
  publish();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect([sent(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([['很好'], 1]);
});
