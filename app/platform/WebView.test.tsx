import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {createRef, type ElementType} from 'react';
import {Commands} from 'react-native-webview/lib/RNCWebViewNativeComponent';
import {WebView, type WebViewHandle} from './WebView';

jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({__esModule: true, default: {}}));

const page = () => screen.UNSAFE_root.findByType('RNCWebView' as ElementType);
const again = () => screen.queryByText('点击重新加载');

afterEach(() => jest.useRealTimers());

test.each(['contentProcessDidTerminate', 'renderProcessGone'])('a page that ended (%s) gets a new view', event => {
  jest.useFakeTimers();
  render(<WebView html="<p>" width={300} height={400} />);
  for (let lives = 0; lives < 5; lives += 1) {
    jest.advanceTimersByTime(60_000);
    const ended = page();
    const {onContentProcessDidTerminate} = ended.props;
    fireEvent(ended, event);
    const next = page();
    expect(next).not.toBe(ended);
    // iOS also reports the end of a view that was removed
    act(() => onContentProcessDidTerminate({}));
    expect(page()).toBe(next);
  }
});

test('a page that keeps ending at once waits for a press before it loads again', () => {
  render(<WebView html="<p>" width={300} height={400} />);
  for (let lives = 0; lives < 3; lives += 1) fireEvent(page(), 'contentProcessDidTerminate');
  fireEvent.press(again()!);
  expect(again()).toBeNull();
  page();
});

const ADDRESS = 'https://pages.test/story';

test('a page only opens allowed addresses, but frames inside it aren’t checked', () => {
  const asked: string[] = [];
  const mayOpen = (address: string) => asked.push(address) > 0 && !address.includes('elsewhere');
  render(<WebView uri={ADDRESS} mayOpen={mayOpen} />);
  const {default: module} = jest.requireMock('react-native-webview/lib/NativeRNCWebViewModule');
  module.shouldStartLoadWithLockIdentifier = jest.fn();
  const goes = (url: string, isTopFrame = true) => {
    fireEvent(page(), 'shouldStartLoadWithRequest', {nativeEvent: {url, isTopFrame, lockIdentifier: 7}});
    return module.shouldStartLoadWithLockIdentifier.mock.lastCall[0];
  };
  expect([goes(ADDRESS), goes('https://elsewhere.test/'), goes('file:///etc/hosts')]).toEqual([true, false, false]);
  expect(asked).toHaveLength(3);
  // `isTopFrame` is false: frames inside the page may load other sites
  expect(goes('https://elsewhere.test/', false)).toBe(true);
  expect(asked).toHaveLength(3);
});

test('an http address is loaded over https, but only once if the server redirects back to http', () => {
  const inject = jest.spyOn(Commands, 'injectJavaScript').mockImplementation(() => undefined);
  const {default: module} = jest.requireMock('react-native-webview/lib/NativeRNCWebViewModule');
  module.shouldStartLoadWithLockIdentifier = jest.fn();
  render(<WebView uri="http://pages.test/story" />);
  expect(page().props.newSource.uri).toBe(ADDRESS);
  const goes = (url: string) => {
    fireEvent(page(), 'shouldStartLoadWithRequest', {nativeEvent: {url, isTopFrame: true, lockIdentifier: 7}});
    return module.shouldStartLoadWithLockIdentifier.mock.lastCall[0];
  };
  const next = 'http://pages.test/next';
  expect(goes(next)).toBe(false);
  expect(inject.mock.lastCall?.[1]).toBe('location.href = "https://pages.test/next"; true;');
  expect([goes(next.replace('http', 'https')), goes(next)]).toEqual([true, true]);
});

test('`onLoad` is called once for each load, and not for navigation within the page', () => {
  const onLoad = jest.fn();
  const onTitle = jest.fn();
  render(<WebView uri={ADDRESS} onLoad={onLoad} onTitle={onTitle} />);
  const tell = (event: string, title: string) => fireEvent(page(), event, {nativeEvent: {url: ADDRESS, title}});
  tell('loadingStart', '');
  tell('loadingFinish', '故事');
  tell('loadingFinish', '第二页');
  expect(onLoad.mock.calls).toEqual([[ADDRESS]]);
  expect(onTitle.mock.calls).toEqual([['故事'], ['第二页']]);
});

test.each([
  ['https://pages.test', ['它说:"好"\u2028']],
  ['https://pages.test.evil', []],
  ['null', []],
])('a text only reaches a page of the origin that it is meant for (%s)', (origin, expected) => {
  const ref = createRef<WebViewHandle>();
  render(<WebView ref={ref} uri={ADDRESS} />);
  const inject = jest.spyOn(Commands, 'injectJavaScript').mockImplementation(() => undefined);
  ref.current?.post('它说:"好"\u2028', ADDRESS);
  const heard: string[] = [];
  const hearer = {dispatchEvent: ({data}: {data: string}) => heard.push(data)};
  class Message {
    data: string;
    constructor(_type: string, {data}: {data: string}) {
      this.data = data;
    }
  }
  const script = inject.mock.lastCall?.[1] ?? '';
  new Function('location', 'document', 'MessageEvent', script)({origin}, hearer, Message);
  expect(heard).toEqual(expected);
});
