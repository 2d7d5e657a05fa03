import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {AppState} from 'react-native';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {fetchFeedContent, publishReview} from '@/packages/content/actions';
import {fetchFeedReviews} from '@/packages/content/actions/feedReading';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {storeReviewDraft} from '@/packages/content/actions/reviews';
import {getFeedReviewDraft, getUserFeedReview} from '@/packages/content/model/feed/draftViews';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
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

const TEACHER = idFromName('沈砚秋');
const feedId = feedOf('外婆的秤');

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const field = () => screen.queryByPlaceholderText('请输入点评');
const publish = () => fireEvent.press(screen.getByText('发布'));
const sent = () => callsOf(backend, 'wexaPostReview').map(({params}) => (params as any).content);

/** Changes the published review at the backend, like another device would. */
function rewrite(content: string) {
  const {article} = backend.db.first('Review', {parent: feedId, creator: TEACHER})!;
  backend.db.update('Article', article!, {content});
}

/** The teacher's stored review is older than the published one. */
beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, TEACHER)}));
  await store.dispatch(fetchFeedContent({feedId}));
  await settle();
  rewrite('别处改过');
});
afterEach(() => jest.useRealTimers());

const storedReview = () => getUserFeedReview(store.getState(), feedId, TEACHER);
const post = (params: any) => bindActionCreator(publishReview, store.dispatch)(params);
const show = () =>
  render(
    <Provider store={store as any}>
      <FeedReviewScene feedId={feedId} feedType="article" review={storedReview()} publishReview={post} />
    </Provider>,
  );

test('the field starts with the newest version of a review that was changed on another device', async () => {
  show();
  // the field opens only after the request, because text typed before would be lost
  expect([Boolean(field()), screen.queryAllByLabelText('加载中').length]).toEqual([false, 1]);
  await settle();
  expect(field()!.props.value).toBe('别处改过');
  publish();
  await settle();
  expect([sent(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([[], 1]);
});

test.each([
  ['is late', {delay: 60_000}],
  ['is an error', {error: {code: 1, message: 'refused'}}],
  ['says that the review was deleted', {answer: {active: 0}}],
  ['lacks the text', {answer: {objectId: 'r1', score: 1}}],
])('the field starts with the stored version if the response %s', async (_kind, planned) => {
  const {content} = storedReview()!;
  backend.control.answer({func: 'wexaFetchCommentOrReviewById', ...planned});
  jest.useFakeTimers();
  show();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(content).toBeTruthy();
  expect(field()!.props.value).toBe(content);
});

test('a text that could not be sent replaces the published one in the field', async () => {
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
  await act(async () => chooseAtCallback({id: idFromName(nickname), nickname}));
};

test('an unsent text is restored with its mentions until it is published', async () => {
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

test.each(['别处改过', ''])('the published text typed again, or no text, removes the draft: "%s"', async last => {
  show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  await settle(1200);
  expect(draft()?.content).toBe('改了一半');
  fireEvent.changeText(field()!, last);
  await settle(1200);
  expect(draft()).toBeUndefined();
});

test('a draft is compared with the newest published version, and removed if they are equal', async () => {
  const storeDraft = (content: string) => {
    const {id: reviewId, score: reviewScore} = storedReview()!;
    const text = {content, abstract: content, reviewScore, atUsers: []};
    const known = {reviewId, textId: reviewId!, knownWords: {published: '别处改过'}};
    store.dispatch(storeReviewDraft({...text, ...known, feedId, writer: TEACHER}));
  };
  const {content: old} = storedReview()!;
  storeDraft('改了一半');
  const page = show();
  await settle();
  expect(field()!.props.value).toBe('改了一半');
  fireEvent.changeText(field()!, old!);
  (await page).unmount();
  await settle();
  expect(draft()?.content).toBe(old);

  storeDraft('别处改过');
  show();
  await settle();
  expect([field()!.props.value, draft()]).toEqual(['别处改过', undefined]);
});

/** Types a draft, closes the page, changes the published review to `published` and opens the page again. */
async function reopenWithDraft(published: string) {
  const page = show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  (await page).unmount();
  rewrite(published);
  return show();
}

test.each([
  ['is unchanged', '别处改过', {}],
  ['equals the draft', '改了一半', {}],
  ['was sent from this device, although the response was lost', '发出去了', {sent: '发出去了'}],
])(
  'a draft is restored without asking which text to keep if the published review %s',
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
] as const)('the user chooses between his draft and a newer review: %s', async (press, shown, kept, closed) => {
  await reopenWithDraft('手机上写的');
  await settle();
  expect(field()).toBeNull();
  const [dialog] = jest.mocked(showDialog).mock.calls.at(-1)!;
  await act(async () => dialog![press]?.());
  expect([field()?.props.value, draft()?.content]).toEqual([shown, kept]);
  expect(jest.mocked(popIfShowing).mock.calls.length).toBe(closed);
});

test('the field starts with a review that was written on another device since the article opened', async () => {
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

test('the text is saved at once when the app goes to the background', async () => {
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

test('another user who signs in does not see the text, and its author finds it again', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '改了一半');
  const enter = (userId: string) =>
    act(async () => void (await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}))));
  await act(async () => void (await store.dispatch(logOut())));
  await enter(idFromName('林小满'));
  await settle();
  expect([field(), draft(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([null, undefined, 1]);
  await enter(TEACHER);
  expect(draft()?.content).toBe('改了一半');
});

test('a second tap after the response, but before the page has closed, sends nothing', async () => {
  show();
  await settle();
  fireEvent.changeText(field()!, '很好');
  jest.useFakeTimers();
  publish();
  // wait for the response, after which the page shows a toast and closes a moment later
  for (let step = 0; step < 1000 && !jest.mocked(showToast).mock.calls.length; step++) await act(async () => undefined);
  publish();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect([sent(), jest.mocked(popIfShowing).mock.calls.length]).toEqual([['很好'], 1]);
});

const repost = () => screen.getByRole('checkbox', {name: '同时转发到我的动态'});

test('a review that was changed elsewhere while the field was open is not overwritten without a question', async () => {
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

test('a review that isn’t sent because of a newer version is reported as failed, even if the user has left', async () => {
  const page = show();
  await settle();
  fireEvent.changeText(field()!, '我这里改的');
  rewrite('手机上写的');
  publish();
  (await page).unmount();
  const isShowing = jest.spyOn(mockScene, 'isShowing').mockReturnValue(false);
  await settle();
  isShowing.mockRestore();
  expect([sent(), draft()?.content]).toEqual([[], '我这里改的']);
  expect(showToast).toHaveBeenLastCalledWith({text: '修改失败'});
});

test('forwarding a review does not overwrite a version that was changed elsewhere', async () => {
  show();
  await settle();
  fireEvent.press(repost());
  rewrite('手机上写的');
  publish();
  await settle();
  expect([sent(), field()?.props.value, jest.mocked(showDialog).mock.calls.length]).toEqual([[], '手机上写的', 0]);
});

test('a published text whose response was lost does not count as changed elsewhere', async () => {
  show();
  await settle();
  backend.control.answer({func: 'wexaPostReview', error: {code: 1, message: 'lost'}, times: 1});
  fireEvent.changeText(field()!, '一');
  publish();
  await settle();
  rewrite('一');
  // typing the published text again removes the draft
  fireEvent.changeText(field()!, '别处改过');
  await settle(1200);
  publish();
  await settle();
  expect([sent(), jest.mocked(showDialog).mock.calls.length]).toEqual([['一', '别处改过'], 0]);
});

/** Publishes the user's first review of the article, with three stars. Its response is lost. */
async function loseFirstReview(text = '') {
  backend.db.remove('Review', storedReview()!.id!);
  await store.dispatch(fetchFeedReviews({feedId, noCache: true}));
  show();
  await settle();
  failNextCall(backend, 'wexaPostReview', 'not answered');
  fireEvent.press(screen.getByLabelText('3星'));
  if (text) fireEvent.changeText(field()!, text);
  publish();
  await settle();
}

test.each([
  ['is known', {}],
  ['is unknown', {error: {code: 1, message: 'lost'}}],
])(
  'other stars replace those of a first try whose response was lost; the published review %s',
  async (_how, planned) => {
    await loseFirstReview('很好');
    fireEvent.press(screen.getByLabelText('5星'));
    backend.control.answer({func: 'wexaFetchFeedReviews', ...planned});
    publish();
    await settle();
    expect(jest.mocked(showToast).mock.lastCall).toMatchObject([{text: expect.stringMatching('点评成功！')}]);
    expect(backend.db.find('Review', {parent: feedId, creator: TEACHER})).toMatchObject([{score: 5}]);
    expect(storedReview()).toMatchObject({score: 5, content: '很好'});
  },
);

test.each([
  ['unchanged', 'update', '3星'],
  ['changed', 'create', '5星'],
])('after a lost response, a review with %s stars is sent as "%s"', async (_, operType, stars) => {
  await loseFirstReview();
  expect(jest.mocked(showToast).mock.lastCall).toEqual([{text: '网络错误'}]);
  fireEvent.press(screen.getByLabelText(stars));
  fireEvent.changeText(field()!, '很好');
  publish();
  await settle();
  expect(callsOf(backend, 'wexaPostReview').at(-1)?.params).toMatchObject({operType, content: '很好'});
});

test('the review is sent after five seconds if the published version does not load', async () => {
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
