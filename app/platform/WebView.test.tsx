import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ElementType} from 'react';
import {WebView} from './WebView';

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
    // a view that is taken away tells of its end too
    act(() => onContentProcessDidTerminate({}));
    expect(page()).toBe(next);
  }
});

test('a page that ends at once again and again waits for a press', () => {
  render(<WebView html="<p>" width={300} height={400} />);
  for (let lives = 0; lives < 3; lives += 1) fireEvent(page(), 'contentProcessDidTerminate');
  fireEvent.press(again()!);
  expect(again()).toBeNull();
  page();
});
