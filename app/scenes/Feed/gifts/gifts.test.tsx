import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {idFromName} from '@/backend/ids';
import {settle} from '@/backend/testBackend.fixture';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {FeedGiftPanel} from './FeedGiftPanel';
import FeedSendGiftView from './FeedSendGiftView';
import {handleReceiveGift} from './handleReceiveGift';
import {ScoreTypes} from './ScoreTypes';

const mockScene = {id: 's1'};
jest.mock('@/app/router', () => ({open: jest.fn(), popIfShowing: jest.fn(), useScene: () => mockScene}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/services/analytics', () => ({collectStatDatas: jest.fn(async () => undefined)}));

const nothing: any = async () => undefined;
const flower = ScoreTypes[1];
const givers = ['u1', 'u2', 'u3', 'u4'].map(id => ({id, gender: 0}) as any);

beforeEach(() => {
  jest.clearAllMocks();
  // requests get no response
  setStore({dispatch: nothing, getState: () => ({})} as never);
});
afterEach(() => jest.useRealTimers());

test('missing and negative counts show as 0, and a visitor is sent to the login', () => {
  const actions = {postDeluxeLike: nothing, fetchFeedDeluxeLikeCountDetail: nothing};
  const panel = {feedId: 'f1', giftCountDetail: {dog: 2} as any, likeUserCount: -3, likeUserList: givers, ...actions};
  render(<FeedGiftPanel {...(panel as any)} />);
  for (const text of ['收到0颗', '收到2只', '收到0份', '0人送来了礼物']) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByLabelText('头像')).toHaveLength(3);
  for (const {name} of ScoreTypes) fireEvent.press(screen.getByText(name));
  expect((open as unknown as jest.Mock).mock.calls).toEqual(ScoreTypes.map(() => ['LOGIN_VIEW']));
});

test.each([
  [{availablePoint: 5}, true],
  [{availablePoint: 4}, false],
  [{}, false],
  [undefined, false],
])('a flower costs 5 points; a user with %j can send one: %s', async (activeUserDetail, canSend) => {
  const postDeluxeLike: any = jest.fn(nothing);
  render(
    <FeedSendGiftView feedId="f1" gift={flower} activeUserDetail={activeUserDetail} postDeluxeLike={postDeluxeLike} />,
  );
  await act(async () => fireEvent.press(screen.getByText(canSend ? '送出礼物' : '积分不足')));
  expect(postDeluxeLike).toHaveBeenCalledTimes(canSend ? 1 : 0);
});

test('the points are reloaded before a gift is sent; without a response the known ones stay', async () => {
  const {backend, store} = await startContent('许多多');
  setStore(store as never);
  const user = idFromName('许多多');
  backend.db.removeAll('Integral', {user});
  backend.db.create('Integral', {type: 'income', action: 'test', desc: '', point: 6, user});
  const show = async (availablePoint: number) => {
    const props = {feedId: 'f1', gift: flower, postDeluxeLike: nothing};
    render(<FeedSendGiftView {...props} activeUserDetail={{availablePoint}} />);
    expect(screen.getByText(`剩余积分：${availablePoint}`)).toBeTruthy();
    await settle();
  };
  await show(1);
  for (const text of ['剩余积分：6', '送出礼物']) expect(screen.getByText(text)).toBeTruthy();
  screen.unmount();
  backend.control.answer({func: 'wexaFetchUserIntegralDetails', error: {code: 1, message: ''}});
  await show(9);
  for (const text of ['剩余积分：9', '送出礼物']) expect(screen.getByText(text)).toBeTruthy();
});

test.each([
  ['closed by itself', 1600, 0],
  ['closed while it is packed', 700, 2],
])('a sent gift shows one message, and its lightbox closes once: %s', async (_case, time, presses) => {
  jest.useFakeTimers();
  render(
    <FeedSendGiftView feedId="f1" gift={flower} activeUserDetail={{availablePoint: 50}} postDeluxeLike={nothing} />,
  );
  await act(async () => fireEvent.press(screen.getByText('送出礼物')));
  await act(async () => jest.advanceTimersByTime(time));
  for (let press = 0; press < presses; press++) fireEvent.press(screen.getByLabelText('关闭'));
  await act(async () => jest.advanceTimersByTime(2000));
  expect(showToast).toHaveBeenCalledTimes(1);
  expect(showToast).toHaveBeenCalledWith({text: '送出礼物成功', type: 'success'});
  expect(popIfShowing).toHaveBeenCalledTimes(1);
});

test('a received gift is shown only if its type is known', () => {
  for (const giftType of [undefined, 'shit', 'flower']) handleReceiveGift({giftType, senderNickname: '许多多'});
  expect((open as unknown as jest.Mock).mock.calls).toEqual([
    ['FEED_RECEIVE_GIFT', {gift: flower, senderId: undefined, senderNickname: '许多多'}],
  ]);
});
