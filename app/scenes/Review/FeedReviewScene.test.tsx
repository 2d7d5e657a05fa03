import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {AppState} from 'react-native';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId as feedOf} from '@/backend/situations/articles';
import {settle, testBackend} from '@/backend/testBackend';
import {bind} from '@/packages/common/Container';
import {fetchFeedContent, publishReview} from '@/packages/content/actions';
import {keepReview} from '@/packages/content/actions/reviews';
import {getFeedReviewDraft, getUserFeedReview} from '@/packages/content/model/feed/draftViews';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/testing';
import FeedReviewScene from './FeedReviewScene';

const mockScene = {key: 'FEED_REVIEW', id: 's1', isShowing: () => true};
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  useIsShowing: () => true,
}));

const TEACHER = idOf('沈砚秋');
const feedId = feedOf('外婆的秤');

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const field = () => screen.queryByPlaceholderText('请输入点评');
const publish = () => fireEvent.press(screen.getByText('发布'));
const sent = () => callsOf(backend, 'wexaPostReview').map(({params}) => (params as any).content);

/** On another device. */
function rewrite(content: string) {
  const {article} = backend.db.first('Review', {parent: feedId, creator: TEACHER})!;
  backend.db.update('Article', article!, {content});
}

/** The teacher has read his review, which was rewritten on another device since. */
beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await testBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, TEACHER)}));
  await store.dispatch(fetchFeedContent({feedId}));
  await settle();
  rewrite('别处改过');
});
afterEach(() => jest.useRealTimers());

const reviewHeld = () => getUserFeedReview(store.getState(), feedId, TEACHER);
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
  const {content} = reviewHeld()!;
  backend.control.answer({func: 'wexaFetchCommentOrReviewById', ...planned});
  jest.useFakeTimers();
  show();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(content).toBeTruthy();
  expect(field()!.props.value).toBe(content);
});

test('a text that could not be sent comes first', async () => {
  backend.control.answer({func: 'wexaPostReview', error: {code: 403, message: 'refused'}, times: 1});
  const page = show();
  await settle();
  fireEvent.changeText(field()!, '没发出去');
  publish();
  await settle();
  (await page).unmount();
  show();
  await settle();
  expect(field()!.props.value).toBe('没发出去');
});

const draft = () => getFeedReviewDraft(store.getState(), feedId);
const mention = async (nickname: string) => {
  fireEvent.press(screen.getByLabelText('提醒好友'));
  const [, {chooseAtCallback}] = jest.mocked(open).mock.calls.at(-1) as any;
  await act(async () => chooseAtCallback({id: idOf(nickname), nickname}));
};

test('what was typed and not sent is there again, with whom it mentions, until it stands published', async () => {
  const page = show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  await mention('许多多');
  expect(draft()).toBeUndefined();
  (await page).unmount();
  await settle();
  expect(draft()).toMatchObject({content: '@许多多 改了一半', atUsers: [{nickname: '许多多'}], syncFlag: false});

  const second = show();
  await settle();
  expect(field()!.props.value).toBe('@许多多 改了一半');
  publish();
  await settle();
  (await second).unmount();
  await settle();
  expect([sent(), draft()]).toEqual([['@许多多 改了一半'], undefined]);
  expect(callsOf(backend, 'wexaPostReview')[0].params).toMatchObject({atUsers: [{nickname: '许多多'}]});
  expect(callsOf(backend, 'wexaPostReview')[0].params).not.toHaveProperty('textId');
});

test.each(['别处改过', ''])('who goes back to the published words, or to none, leaves no draft: "%s"', async last => {
  show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  await settle(1200);
  expect(draft()?.content).toBe('改了一半');
  fireEvent.changeText(field()!, last);
  await settle(1200);
  expect(draft()).toBeUndefined();
});

test('a draft whose words are published by now is gone once its page opens, and another one is compared with these', async () => {
  const keep = (content: string) => {
    const {id: reviewId, score: reviewScore} = reviewHeld()!;
    const text = {content, abstract: content, reviewScore, atUsers: []};
    const known = {reviewId, textId: reviewId!, knownWords: {published: '别处改过'}};
    store.dispatch(keepReview({...text, ...known, feedId, writer: TEACHER}));
  };
  const {content: old} = reviewHeld()!;
  keep('改了一半');
  const page = show();
  await settle();
  expect(field()!.props.value).toBe('改了一半');
  fireEvent.changeText(field()!, old!);
  (await page).unmount();
  await settle();
  expect(draft()?.content).toBe(old);

  keep('别处改过');
  show();
  await settle();
  expect([field()!.props.value, draft()]).toEqual(['别处改过', undefined]);
});

/** Somebody types a change and leaves; what is published then is another text. */
async function leaveHalfSentence(published: string) {
  const page = show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  (await page).unmount();
  rewrite(published);
  return show();
}

test.each([
  ['nobody', '别处改过', {}],
  ['its writer, into the kept words', '改了一半', {}],
  ['its writer, by a call whose answer was lost', '发出去了', {sent: '发出去了'}],
])(
  'a kept text goes on without a question when the review was rewritten by %s',
  async (_who, published, {sent}: any) => {
    const page = show();
    await settle();
    if (sent) {
      fireEvent.changeText(field()!, sent);
      backend.control.answer({func: 'wexaPostReview', error: {code: 1, message: 'lost'}, times: 1});
      publish();
      await settle();
    }
    fireEvent.changeText(field()!, '改了一半');
    (await page).unmount();
    rewrite(published);
    show();
    await settle();
    expect([field()?.props.value, jest.mocked(showDialog).mock.calls.length]).toEqual(['改了一半', 0]);
  },
);

test.each([
  ['onConfirm', '改了一半', '改了一半', 0],
  ['onCancel', '手机上写的', undefined, 0],
  ['onClose', undefined, '改了一半', 1],
] as const)('of a kept text and a newer review its writer chooses one: %s', async (press, shown, kept, closed) => {
  await leaveHalfSentence('手机上写的');
  await settle();
  expect(field()).toBeNull();
  const [dialog] = jest.mocked(showDialog).mock.calls.at(-1)!;
  await act(async () => dialog![press]?.());
  expect([field()?.props.value, draft()?.content]).toEqual([shown, kept]);
  expect(jest.mocked(popIfShowing).mock.calls.length).toBe(closed);
});

test('a review that was written elsewhere since the article opened is begun with', async () => {
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, TEACHER)}));
  show();
  await settle();
  expect(field()!.props.value).toBe('别处改过');
  fireEvent.changeText(field()!, '别处改过，又改了');
  publish();
  await settle();
  expect(jest.mocked(showToast).mock.lastCall).toMatchObject([{text: expect.stringMatching('修改成功！')}]);
});

test('a phone that puts the application away has the text at once', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  await settle();
  act(() => {
    for (const [, listener] of listen.mock.calls) listener('background');
  });
  expect(draft()?.content).toBe('改了一半');
});

test('somebody else who signs in meanwhile sees nothing of it, and its writer finds it again', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  const enter = (userId: string) =>
    act(async () => void (await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}))));
  await act(async () => void (await store.dispatch(logOut())));
  await enter(idOf('林小满'));
  await settle();
  expect([field(), draft(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([null, undefined, 1]);
  await enter(TEACHER);
  expect(draft()?.content).toBe('改了一半');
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

const repost = () => screen.getByRole('checkbox', {name: '同时转发到我的动态'});

test('a review that was rewritten while the field was open isn’t replaced before its writer has chosen', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '我这里改的');
  fireEvent.press(repost());
  rewrite('手机上写的');
  publish();
  await settle();
  expect([sent(), field(), jest.mocked(showDialog).mock.calls.length]).toEqual([[], null, 1]);
  await act(async () => jest.mocked(showDialog).mock.lastCall![0]!.onConfirm?.());
  expect([field()?.props.value, repost().props.accessibilityState.checked]).toEqual(['我这里改的', true]);
  publish();
  await settle();
  expect([sent(), jest.mocked(showDialog).mock.calls.length]).toEqual([['我这里改的'], 1]);
});

test('nor is one replaced whose words were only to be forwarded', async () => {
  show();
  await settle();
  fireEvent.press(repost());
  rewrite('手机上写的');
  publish();
  await settle();
  expect([sent(), field()?.props.value, jest.mocked(showDialog).mock.calls.length]).toEqual([[], '手机上写的', 0]);
});

test('a text that arrived without an answer is no news to who sent it, whatever he writes then', async () => {
  show();
  await settle();
  backend.control.answer({func: 'wexaPostReview', error: {code: 1, message: 'lost'}, times: 1});
  fireEvent.changeText(field()!, '一');
  publish();
  await settle();
  rewrite('一');
  // back to what was published before: nothing is kept of it
  fireEvent.changeText(field()!, '别处改过');
  await settle(1200);
  publish();
  await settle();
  expect([sent(), jest.mocked(showDialog).mock.calls.length]).toEqual([['一', '别处改过'], 0]);
});

test('where nobody answers what is published, the review goes out after a while', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '我这里改的');
  backend.control.answer({func: 'wexaFetchCommentOrReviewById', delay: 60_000});
  jest.useFakeTimers();
  publish();
  await act(() => jest.advanceTimersByTimeAsync(4900));
  expect(sent()).toEqual([]);
  await act(() => jest.advanceTimersByTimeAsync(200));
  expect(sent()).toEqual(['我这里改的']);
});
