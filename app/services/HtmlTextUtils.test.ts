import {screen} from '@/app/platform/screen';
import {decodeEntities, delHtmlTag, formatHtml, iGetInnerText, replaceEscape, unformatHtml} from './HtmlTextUtils';

/** Returns the text that a script in the web view reads from an escaped text. */
const read = (escaped: string) => new Function(`return '${escaped}'`)();

const entities: Record<string, string> = {'&quot;': '"', '&#39;': "'", '&amp;': '&'};

/** Runs the script of a link, as a browser does after a tap; returns what it has sent. */
function tap(html: string) {
  const href = html.match(/href="([^"]*)"/)?.[1].replace(/&[^;]+;/g, entity => entities[entity] ?? entity) ?? '';
  const send = jest.fn();
  const alert = jest.fn();
  new Function('WebViewBridge', 'alert', decodeURIComponent(href.replace('javascript:', '')))({send}, alert);
  expect(alert).not.toHaveBeenCalled();
  return {sent: send.mock.calls, written: href.slice(href.indexOf('_') + 1, href.lastIndexOf("'"))};
}

test('a picture fits the page, and a tap on it sends its own address', () => {
  const html = read(formatHtml(`<p>it's</p><IMG alt="1" src='https://a.cn/b.png' width="9"><p>`));
  expect(html).toBe(
    `<p>it's</p><a href="javascript:WebViewBridge.send('ImageView_https://a.cn/b.png')"><img class="img" src="https://a.cn/b.png?imageView2/0/h/${screen.width}/q/100/format/jpeg"/></a><p>`,
  );
});

test('a picture that was copied from an article gets its size parameter only once', () => {
  const [, shown] = /<img class="img" src="([^"]*)"/.exec(formatHtml('<img src="https://a.cn/b.png">'))!;
  expect(formatHtml(`<img src="${shown}">`)).toContain(`src="${shown}"`);
});

test('an inline picture stays unchanged, and a GIF keeps its address', () => {
  const inline = '<img src="data:image/png;base64,AA==">';
  expect(formatHtml(inline)).toBe(inline);
  expect(formatHtml('<img src="https://a.cn/b.GIF">')).toContain('src="https://a.cn/b.GIF"/></a>');
  expect(formatHtml(undefined)).toBe('');
});

test.each([
  `https://a.cn/');alert(1);('`,
  'https://a.cn/%27);alert(1);(%27',
  'https://a.cn/&#39;);alert(1);(&#39;',
  'https://a.cn/\\x27);alert(1)//<b>',
  'https://a.cn/%E4%B8%AD.png?x=1&y=2',
])('a tap on %s gives that address and runs nothing else', address => {
  const {sent} = tap(read(formatHtml(`<img src="${address}">`)));
  expect(sent).toEqual([[`ImageView_${address}`]]);
});

test('an address in single quotes adds no attribute to the picture', () => {
  expect(formatHtml(`<img src='x" onerror="alert(1)'>`)).not.toContain('" onerror');
});

test.each([
  ["it's", "it's"],
  ["it\\'s", "it's"],
  ['one\r\ntwo\u2028\ufeff', 'one\ntwo'],
  ['\ta\b\u00a0b', '&nbsp;&nbsp;&nbsp;&nbsp;a&nbsp;b'],
  ['C:\\user\\new\\', 'C:\\user\\new\\'],
  ["\\\\');alert(1)//", "\\');alert(1)//"],
])('replaceEscape keeps %j within one string of the script', (text, result) => {
  expect(read(replaceEscape(text))).toBe(result);
});

test.each([
  '<p>　　it\'s "a" \\ b&nbsp; c</p><p><img src="https://a.cn/b.png"></p><p><img src="https://a.cn/c.gif"></p>',
  '<p>C:\\new &#92;\'</p><img src="https://a.cn/b.png?x=1&amp;y=2"><img src="data:image/png;base64,AA==">',
  '<p><a href="appwexa://user/42">link</a></p>',
])('an article that is edited three times stays %s', article => {
  let edited = article;
  for (let time = 0; time < 3; time += 1) edited = unformatHtml(formatHtml(edited));
  expect(edited).toBe(article);
});

test('an article that was saved in its formatted form is repaired', () => {
  const wrapped = read(formatHtml(read(formatHtml('<img src="https://a.cn/b.png">'))));
  expect(unformatHtml(formatHtml(wrapped))).toBe('<img src="https://a.cn/b.png">');
  expect(unformatHtml("it's not escaped: C:\\x")).toBe("it's not escaped: C:\\x");
});

test('an abstract shows the characters that its author typed', () => {
  expect(decodeEntities(delHtmlTag('<p>&gt;_&lt; "A&amp;B" &amp;lt;</p>'))).toBe('>_< "A&B" &lt;');
});

test('delHtmlTag leaves only the text', () => {
  expect(delHtmlTag('<p\nclass="a">one&nbsp;two</p>')).toBe('one two');
  expect(delHtmlTag(undefined)).toBe('');
});

test.each([
  ['<p class="a">one<br/>two&nbsp;<B>three</B></p>', 'onetwo three'],
  ['3 < 5, 7 > 2', '3 < 5, 7 > 2'],
  ['a<b, c>d <开心> <b and c>', 'a<b, c>d <开心> <b and c>'],
])('iGetInnerText removes only tags from %s', (text, words) => {
  expect(iGetInnerText(text)).toBe(words);
});
