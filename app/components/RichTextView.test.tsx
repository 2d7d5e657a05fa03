import {act, render} from '@testing-library/react-native';
import {open} from '@/app/router';
import {delHtmlTag, formatHtml} from '@/app/services/HtmlTextUtils';
import {redirect} from '@/app/services/LinkRouter';
import {RichTextView} from './RichTextView';

const mockCall = jest.fn();
const mockView = jest.fn();
jest.mock('@/app/platform/WebView', () => ({
  WebView: (props: any) => {
    const {useEffect, useImperativeHandle} = jest.requireActual('react');
    useImperativeHandle(props.ref, () => ({call: mockCall}));
    // when the web page has loaded, it requests its content with this message
    useEffect(() => props.onMessage('CONTENT'), []);
    mockView(props);
    return null;
  },
}));
jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('@/app/services/LinkRouter', () => ({redirect: jest.fn()}));

const say = (text: string) => act(() => mockView.mock.lastCall[0].onMessage(text));
const height = () => mockView.mock.lastCall[0].height;
const written = () => mockCall.mock.lastCall;

beforeEach(() => jest.clearAllMocks());

test.each<[number | undefined, string, string, number]>([
  [undefined, '字', 'HEIGHT_120', 200],
  [undefined, '字', 'HEIGHT_1500', 1500],
  [50, '字', 'HEIGHT_30', 50],
  [50, '字', 'HEIGHT_', 50],
  [undefined, '', 'HEIGHT_900', 200],
])(
  'with the minimum height %s, the content "%s" and the message %s the height is %s',
  (webViewHeight, content, message, expected) => {
    render(<RichTextView webViewHeight={webViewHeight} content={content} />);
    say(message);
    expect(height()).toBe(expected);
  },
);

test('the web page receives the text without escapes, also if a new text has the same length', () => {
  const {rerender} = render(<RichTextView content={formatHtml(`   it's C:\\new\n');x(//`)} />);
  expect(written()).toEqual(['appendContent', `&nbsp;it's C:\\new\n');x(//`]);
  rerender(<RichTextView content="甲" title="不显示" />);
  rerender(<RichTextView content="乙" title="不显示" />);
  expect(written()).toEqual(['appendContent', '乙']);
  rerender(<RichTextView content="乙" title="显示" type="bannerDetail" />);
  expect(written()).toEqual(['appendContent', '显示', '乙']);
});

test('another article loads a new page', () => {
  const {rerender} = render(<RichTextView feedId="1" articleId="1" content="乙" />);
  mockCall.mockClear();
  rerender(<RichTextView feedId="1" articleId="2" content="乙" />);
  expect(written()).toEqual(['appendContent', '乙']);
});

const enlarged = (...addresses: string[]) => addresses.map(url => ({url: `${url}?imageView2/0/w/500/format/jpg`}));

test('a tapped picture opens in the viewer with the other pictures of the text, except those that are embedded as data', () => {
  const copied = 'https://a.cn/3.png?imageView2/0/h/375/q/100/format/jpeg';
  const html = `<img alt="" src="https://a.cn/2.gif"><img src="data:image/png;base64,AA=="><IMG src='https://a.cn/1.png?x=1&amp;y="'><img src="${copied}">`;
  render(<RichTextView content={formatHtml(html)} />);
  const addresses = ['https://a.cn/2.gif', 'https://a.cn/1.png?x=1&y="', 'https://a.cn/3.png'];
  for (const [index, address] of addresses.entries()) {
    say(`ImageView_${address}`);
    expect(open).toHaveBeenLastCalledWith('FULL_IMAGE_VIEWER', {imageUrls: enlarged(...addresses), index});
  }
});

test('without `content`, a tapped picture opens alone; a link is opened with its origin for the statistics', () => {
  const statFrom = {source: 'feedDetail'};
  render(<RichTextView statFrom={statFrom} />);
  say('ImageView_https://a.cn/1.png');
  expect(open).toHaveBeenCalledWith('FULL_IMAGE_VIEWER', {imageUrls: enlarged('https://a.cn/1.png'), index: 0});
  say('URL:appwexa://user/1');
  expect(redirect).toHaveBeenCalledWith('appwexa://user/1', '', false, statFrom);
});

test.each([
  ['<img src="', 2500],
  ['<img ', 50_000],
  [' ', 200_000],
  ['<', 200_000],
])('a long text of nothing but "%s" is processed within three seconds', (piece, times) => {
  const begin = Date.now();
  const text = piece.repeat(times);
  delHtmlTag(text);
  render(<RichTextView content={formatHtml(`字${text}字`)} />);
  say('ImageView_https://a.cn/1.png');
  // a regular expression that scans the rest of the text again for each `piece` would take ten seconds to several hours
  expect(Date.now() - begin).toBeLessThan(3000);
});
