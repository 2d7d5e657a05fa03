import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import type {WebViewProps} from '@/app/platform/WebView';
import {open} from '@/app/router';
import {LinkRouter} from '@/app/services/LinkRouter';
import {createAppStore} from '@/app/store/createAppStore';
import {action} from '@/packages/common/actions';
import {loginSucceeded} from '@/packages/user/actions/session';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {BridgedWebView} from './BridgedWebView';

const mockPost = jest.fn();
const mockPage: {props?: WebViewProps} = {};
jest.mock('@/app/platform/WebView', () => ({
  WebView: (props: any) => {
    mockPage.props = props;
    props.ref.current = {post: mockPost};
    return null;
  },
}));
jest.mock('@/app/router', () => ({open: jest.fn()}));

jest.mock('@/app/platform/os', () => ({osName: 'android', isBrowser: false}));
const openLinkingUrl = jest.spyOn(LinkRouter, 'openLinkingUrl').mockResolvedValue();

const PAGE = 'http://localhost:8700/story';
const ELSEWHERE = 'http://elsewhere.test/';
const platform = 'android';

let store: ReturnType<typeof createAppStore>;
const told = () => mockPost.mock.calls.map(([text, address]) => [JSON.parse(text), address]);
const signIn = (token: string) =>
  act(
    () =>
      void store.dispatch(loginSucceeded({userInfo: new UserInfo({id: 'u1', token}), userDetail: new UserDetail()})),
  );
const say = (text: string, from = PAGE) => act(() => mockPage.props?.onMessage?.(text, from));

beforeEach(() => {
  jest.clearAllMocks();
  store = createAppStore();
  render(
    <Provider store={store as any}>
      <BridgedWebView url={PAGE} />
    </Provider>,
  );
});

test('the page gets the session token when it has loaded, and when the user signs in later', () => {
  signIn('early');
  expect(told()).toEqual([]);
  act(() => mockPage.props?.onLoad?.(PAGE));
  act(() => void store.dispatch(action('WEXA_APP_RESET', {})));
  signIn('late');
  const init = {type: 'web_init', platform};
  expect(told()).toEqual([
    [{...init, token: 'early'}, PAGE],
    [{...init, token: 'late'}, PAGE],
  ]);
});

test('after a redirect to another site, the page gets no session token', () => {
  signIn('secret');
  act(() => mockPage.props?.onLoad?.(ELSEWHERE));
  expect(told()).toEqual([[{type: 'web_init', platform}, ELSEWHERE]]);
});

test('the page can request the platform and the login; other messages are ignored', () => {
  say('{"type":"ask_platform"}', ELSEWHERE);
  for (const text of ['ask_platform', 'null', '7', '{"type":"ask-platform"}', '[]']) say(text);
  expect(told()).toEqual([[{type: 'reply_platform', platform}, ELSEWHERE]]);
  expect(open).not.toHaveBeenCalled();
  say('{"type":"jump_login"}');
  expect(open).toHaveBeenCalledWith('LOGIN_VIEW');
});

test('the web view stays on its page; links to other URLs are passed to LinkRouter', () => {
  const goes = (address: string) => mockPage.props?.mayOpen?.(address);
  expect([`${PAGE}/`, PAGE.replace('http', 'https')].map(goes)).toEqual([true, true]);
  expect(openLinkingUrl).not.toHaveBeenCalled();
  expect([`${PAGE}/2`, 'appwexa://feed/5f1c'].map(goes)).toEqual([false, false]);
  expect(openLinkingUrl.mock.calls.map(([{url, ...how}]) => [url, how])).toEqual(
    [`${PAGE}/2`, 'appwexa://feed/5f1c'].map(url => [url, {showInWeb: false, useWebLinking: true}]),
  );
});
