import assert from 'node:assert/strict';
import type {PublishValue} from '@/app/components/Input/RichTextInput/publishEditor';
import {cancelComposition, contentOf, typeWithIme} from '../editorSteps';
import {becomesTrue, type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {choosePhoto, chooseTargets, focusOn, openScene, restart, signIn} from '../steps';

/** Opens the gallery's page with the editor. `read` shows the text as readers see it. */
async function openEditor({page, url}: Testbed) {
  await page.goto(`${url}?gallery=editor`);
  const exhibit = page.getByTestId('editor: writing');
  const frame = exhibit.frameLocator('iframe').first();
  const text = frame.locator('.ql-editor');
  await text.waitFor();
  const value = (): Promise<PublishValue> => page.evaluate(() => ({...(globalThis as any).editor.publishValue}));
  return {
    page,
    exhibit,
    frame,
    text,
    value,
    tool: (name: string) => frame.getByRole('button', {name, exact: true}),
    holds: (part: string) => until(async () => (await value()).content.includes(part), `the editor contains ${part}`),
    async read() {
      await exhibit.getByText('阅读').dispatchEvent('click');
      return exhibit.frameLocator('iframe').last().locator('article');
    },
  };
}

type Editor = Awaited<ReturnType<typeof openEditor>>;

/** Pastes HTML as a browser does: a copied picture brings its file, too. */
const paste = ({text}: Editor, html: string, plain = 'without tags') =>
  text.evaluate(
    (target, [given, words]) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/html', given);
      clipboardData.setData('text/plain', words);
      if (given.startsWith('<img')) clipboardData.items.add(new File(['picture'], 'a.png', {type: 'image/png'}));
      target.dispatchEvent(new ClipboardEvent('paste', {clipboardData, bubbles: true, cancelable: true}));
    },
    [html, plain],
  );

/**
 * Imitates Safari: when a composition replaces selected text, Safari deletes this text first. If this joins two lines,
 * Safari writes the second line's styles into the HTML.
 */
const deleteForWord = ({text}: Editor) =>
  text.evaluate(target => {
    const deleting = new InputEvent('beforeinput', {isComposing: true, bubbles: true});
    // Chromium's constructor drops this type, which only Safari knows
    target.dispatchEvent(Object.defineProperty(deleting, 'inputType', {value: 'deleteByComposition'}));
    const selection = getSelection()!;
    const selected = selection.getRangeAt(0);
    const {startContainer, startOffset, endContainer} = selected;
    selected.deleteContents();
    const rest = document.createElement('span');
    rest.style.color = 'rgb(56, 69, 72)';
    const last = endContainer.parentElement!;
    rest.append(...last.childNodes);
    last.remove();
    startContainer.parentElement!.append(rest);
    selection.collapse(startContainer, startOffset);
  });

/**
 * Imitates a composition in Safari. If the field loses the focus and gets it back at once, Safari inserts the word
 * again and ends the composition. If the field stays without the focus, the composition doesn't end.
 */
const composeInSafari = ({text}: Editor, letters: string) =>
  text.evaluate((target, data) => {
    const selection = getSelection()!;
    const line = selection.focusNode as Text;
    const start = selection.focusOffset;
    const word = {
      put() {
        line.insertData(start, data);
        selection.collapse(line, start + data.length);
        target.dispatchEvent(new InputEvent('input', {data, isComposing: true, bubbles: true}));
      },
      end() {
        if (!target.matches(':focus')) return;
        line.deleteData(start, data.length);
        word.put();
        target.dispatchEvent(new CompositionEvent('compositionend', {data, bubbles: true}));
      },
    };
    target.dispatchEvent(new CompositionEvent('compositionstart', {bubbles: true}));
    word.put();
    target.addEventListener('blur', () => setTimeout(word.end), {once: true});
  }, letters);

/**
 * Imitates Safari when its back button closes a page during a composition: Safari deletes the letters in order to insert
 * the word, but the page ends in between.
 */
const leaveDuringWord = ({text}: Editor) =>
  text.evaluate(target => {
    const {focusNode, focusOffset} = getSelection()!;
    (focusNode as Text).deleteData(focusOffset - 3, 3);
    const deleting = new InputEvent('input', {isComposing: true, bubbles: true});
    target.dispatchEvent(Object.defineProperty(deleting, 'inputType', {value: 'deleteCompositionText'}));
    dispatchEvent(new Event('beforeunload'));
  });

/** Milliseconds after which the tool bar has read the formats at the caret. */
const REST = 200;

export const flows: Flow[] = [
  {
    name: 'editor writes an article that readers see as it was written',
    size: LARGE_PHONE,
    async run(testbed) {
      const editor = await openEditor(testbed);
      const {page, frame, text, tool, value, holds} = editor;
      const {keyboard} = page;
      await choosePhoto(testbed, tool('添加封面'));
      await until(async () => (await value()).cover.url.startsWith('http'), 'the cover is uploaded');

      await focusOn(frame.getByLabel('标题', {exact: true}).first());
      await keyboard.type(' 枇杷树 # 一 ');
      await keyboard.press('Enter');
      await keyboard.type('　　第一段，it\'s  "quoted" \\ <b>。');
      await keyboard.press('Enter');
      await tool('标题').click();
      await keyboard.type('树下的黄昏');
      await keyboard.press('Enter');
      for (const [list, item] of [
        ['列表', '点'],
        ['编号', '数'],
      ]) {
        await tool(list).click();
        await keyboard.type(item);
        await keyboard.press('Enter');
      }
      await keyboard.press('Enter');
      await tool('居中').click();
      await keyboard.type('中间');
      await choosePhoto(testbed, tool('插入图片'));
      // until the picture is uploaded, its URL is a local one
      await holds('<img src="http');
      await until(async () => (await value()).title === '枇杷树 # 一', 'the page has received the title');
      await testbed.shoot('written');

      const {content, wordCount} = await value();
      assert.match(
        content,
        /^<p>　　第一段，it's&nbsp; "quoted" \\ &lt;b&gt;。<\/p><h2>树下的黄昏<\/h2><ul><li>点<\/li><\/ul><ol><li>数<\/li><\/ol><p style="text-align: center;">中间<\/p><p><img src="http[^"]+"><\/p>$/,
      );
      assert.equal(wordCount, (await text.innerText()).replace(/\s/g, '').length);

      const article = await editor.read();
      await article.locator('img').waitFor();
      assert.equal(await article.locator('li').count(), 2);
      await editor.exhibit.locator('iframe').last().scrollIntoViewIfNeeded();
      await testbed.shoot('read');

      for (let time = 1; time <= 3; time += 1) {
        await editor.exhibit.getByText('再次编辑').dispatchEvent('click');
        await text.getByText('树下的黄昏').waitFor();
        await until(async () => (await value()).wordCount === wordCount, 'the page has received the number of words');
        await page.evaluate(() => (globalThis as any).editor.getPublishValue());
        // an edit makes the editor generate the whole HTML anew, even an edit that is undone
        await text.getByText('中间').click();
        await keyboard.press('End');
        await keyboard.type('x');
        await holds('中间x');
        await keyboard.press('Backspace');
        await until(async () => (await value()).content === content, 'the text is the same as before the edit');
      }
    },
  },
  {
    name: 'editor accepts words from an input method, and cleans pasted HTML',
    async run(testbed) {
      const editor = await openEditor(testbed);
      const {page, text, value, holds} = editor;
      await focusOn(text);
      const keys = await page.context().newCDPSession(page);
      await typeWithIme(keys, 'ni hao');
      await testbed.shoot('composing');
      await keys.send('Input.insertText', {text: '你好'});
      await holds('<p>你好</p>');
      assert.equal((await value()).wordCount, 2);

      await paste(
        editor,
        `<style>p{color:red}</style><p style="color:#ff0000;background:yellow;font-size:40px" onclick="x()">一<b>二</b></p>
        <script>parent.postMessage('DELETE_COVER_IMAGE#','*')</script><img src="x" onerror="parent.postMessage('GET_TITLE_VALUE#thief','*')">
        <div><a href="javascript:x()">三</a><a href="appwexa://user/42">四</a></div><hr>
        <table><tr><th>甲</th><th>乙</th></tr><tr><td>丙</td><td>丁</td></tr></table>
        <video src="https://films.invalid/a.mp4"></video><ul><li>上<ul><li>下</li></ul></li></ul>`,
      );
      await holds('下');
      const {content, title} = await value();
      assert.equal(title, '');
      assert.equal(
        content,
        '<p>你好一<strong>二</strong></p><p>三<a href="appwexa://user/42">四</a></p><hr>' +
          '<table><tbody><tr><td><strong>甲</strong></td><td><strong>乙</strong></td></tr><tr><td>丙</td><td>丁</td></tr></tbody></table>' +
          '<video src="https://films.invalid/a.mp4" controls=""></video><ul><li>上<ul><li>下</li></ul></li></ul>',
      );
      const article = await editor.read();
      await article.getByText('丁').waitFor();
      await editor.exhibit.locator('iframe').last().scrollIntoViewIfNeeded();
      await testbed.shoot('pasted');
    },
  },
  {
    name: 'editor refers to its picture tool when a picture is pasted or dropped',
    async run(testbed) {
      const editor = await openEditor(testbed);
      const {page, text, value, holds} = editor;
      await page.evaluate(() => {
        const said: string[] = [];
        Object.assign(globalThis, {said});
        addEventListener('message', ({data}) => String(data).startsWith('SAY#') && said.push(data));
      });
      const said = () => page.evaluate(() => (globalThis as any).said.length);
      await focusOn(text);
      // word processors refer to picture files on the user's disk
      const picture = '<p><img src="file:///C:/Temp/clip_image001.png"></p>';
      await paste(editor, `<html><body><p>一</p>${picture}<p>二</p>${picture}</body></html>`);
      await page.getByText('请用插入图片').waitFor();
      await holds('二');
      assert.equal(await said(), 1);
      const {content} = await value();
      for (const [index, kind] of ['paste', 'drop'].entries()) {
        await text.evaluate((target, kind) => {
          const data = new DataTransfer();
          data.items.add(new File(['picture'], 'a.webp', {type: 'image/webp'}));
          const {x, y} = target.querySelector('p')!.getBoundingClientRect();
          const common = {bubbles: true, cancelable: true};
          target.dispatchEvent(
            kind === 'paste'
              ? new ClipboardEvent(kind, {...common, clipboardData: data})
              : new DragEvent(kind, {...common, dataTransfer: data, clientX: x + 5, clientY: y + 5}),
          );
        }, kind);
        await until(async () => (await said()) === index + 2, `a ${kind} causes a message`);
      }
      await paste(editor, '<p>三</p>');
      await holds('三');
      assert.equal(await said(), 3);
      assert.ok(!content.includes('<img'));
    },
  },
  {
    name: 'editor and reading page work in old web views, and a text that cannot be shown is not lost',
    async run(testbed) {
      await testbed.page.addInitScript(() => {
        if (window === top) return;
        for (const type of [Array, String]) delete (type.prototype as any).at;
        delete (String.prototype as any).replaceAll;
      });
      const editor = await openEditor(testbed);
      const {page, text, tool, value, holds} = editor;
      const load = (html: string) =>
        text.evaluate((_, given) => {
          try {
            (globalThis as any).setContentValue(given);
          } catch {
            return 'failed';
          }
        }, html);
      const list = '<ul><li>上<ul><li>下</li></ul></li></ul>';
      assert.equal(await load(`<p>旧的一段</p>${list}`), undefined);
      await focusOn(text);
      await page.keyboard.press('Control+Home');
      await tool('加粗').click();
      await page.keyboard.type('新');
      await holds(`<p><strong>新</strong>旧的一段</p>${list}`);
      const article = await editor.read();
      await article.getByText('旧的一段').waitFor();

      await text.evaluate(() => {
        Object.assign(globalThis, {at: Array.prototype.at});
        delete (Array.prototype as any).at;
      });
      assert.equal(await load('<ul><li>很久以前写的</li></ul>'), 'failed');
      await page.getByText('加载错误').waitFor();
      await text.click();
      await page.keyboard.type('x');
      await page.evaluate(() => (globalThis as any).editor.getPublishValue());
      await holds('很久以前写的');
      const {content, wordCount} = await value();
      assert.deepEqual({content, wordCount}, {content: '<ul><li>很久以前写的</li></ul>', wordCount: 6});
      await text.evaluate(() => Object.defineProperty(Array.prototype, 'at', {value: (globalThis as any).at}));
      await load('<p>又能读了</p>');
      await focusOn(text);
      await page.keyboard.press('Control+End');
      await page.keyboard.type('x');
      await holds('又能读了x');
    },
  },
  {
    name: 'editor stores exactly what is typed',
    async run(testbed) {
      const editor = await openEditor(testbed);
      const {page, text, tool, value} = editor;
      const {keyboard} = page;
      const keys = await page.context().newCDPSession(page);
      const press = async (...names: string[]) => {
        for (const name of names) await tool(name).click();
      };
      /** Types letters and leaves the caret behind the first one. */
      const inside = async (letters: string) => {
        await keyboard.type(letters);
        for (const _ of letters.slice(1)) await keyboard.press('ArrowLeft');
      };
      const cases: [what: string, content: string, type: () => Promise<unknown>][] = [
        [
          'a word in composition when a picture is inserted',
          '<p>树</p><p><img src="https://pictures.invalid/a.png"></p><p>下</p>',
          async () => {
            await typeWithIme(keys, '树');
            await text.evaluate(() => (globalThis as any).setContentImage('https://pictures.invalid/a.png'));
            await typeWithIme(keys, '下');
          },
        ],
        [
          'a word in composition when a tool is pressed',
          '<h2>Hello</h2><p>go <em>on</em></p>',
          async () => {
            await typeWithIme(keys, 'Hello');
            await press('标题');
            await keyboard.press('Enter');
            await typeWithIme(keys, 'go ');
            await press('斜体');
            await keyboard.type('on');
          },
        ],
        [
          'letters right after a composition with a format',
          '<p><strong>ni hao</strong></p>',
          async () => {
            await press('加粗');
            await typeWithIme(keys, 'ni');
            // a keyboard sends the finished word and the next letters at once
            await Promise.all([
              keys.send('Input.insertText', {text: 'ni'}),
              ...[...' hao'].map(letter => keys.send('Input.insertText', {text: letter})),
            ]);
          },
        ],
        [
          'letters after formats were selected and the empty line was tapped',
          '<p style="text-align: center;"><strong>abc</strong></p>',
          async () => {
            await press('居中', '加粗');
            await text.locator('p').click({position: {x: 20, y: 8}});
            await keyboard.type('abc');
          },
        ],
        [
          'a format after a tap at the caret',
          '<p>a<strong>b</strong></p>',
          async () => {
            await keyboard.type('a');
            await press('加粗', '加粗');
            await text.locator('p').click();
            await press('加粗');
            await keyboard.type('b');
          },
        ],
        [
          'letters after a format was selected and the caret moved',
          '<p>abcxd</p>',
          async () => {
            await inside('abcd');
            await press('加粗');
            await keyboard.press('ArrowRight');
            await keyboard.press('ArrowRight');
            await keyboard.type('x');
          },
        ],
        [
          'letters after a format was selected and a composition cancelled',
          '<p>a<strong>xy</strong>bcd</p>',
          async () => {
            await inside('abcd');
            await press('加粗');
            await typeWithIme(keys, 'n');
            await cancelComposition(keys);
            await page.waitForTimeout(REST);
            await keyboard.type('xy');
          },
        ],
        [
          'several lines at once',
          '<p>一行</p><p>二行尾巴</p>',
          async () => {
            await keyboard.insertText('一行\n二行');
            await keyboard.insertText('尾巴');
          },
        ],
        [
          'several lines at once that replace selected text',
          '<p>一行</p><p>二行尾巴</p>',
          async () => {
            await keyboard.type('ab');
            await keyboard.press('Control+a');
            await keyboard.insertText('一行\n二行');
            await keyboard.insertText('尾巴');
          },
        ],
        [
          'several lines that end a composition',
          '<p><strong>一行</strong></p><p><strong>二行尾巴</strong></p>',
          async () => {
            await press('加粗');
            await typeWithIme(keys, '一');
            await keyboard.insertText('一行\n二行');
            await keyboard.insertText('尾巴');
          },
        ],
        [
          'several lines that end a composition in the middle of a line, after a pause',
          '<p>a一行</p><p>二行尾巴b</p>',
          async () => {
            await keyboard.type('ab');
            await keyboard.press('ArrowLeft');
            await typeWithIme(keys, '一');
            await page.waitForTimeout(REST);
            await keyboard.insertText('一行\n二行');
            await keyboard.insertText('尾巴');
          },
        ],
        [
          'several lines as the keyboard’s correction of a word',
          '<p>the</p><p>big</p>',
          async () => {
            await keyboard.type('teh');
            await text.evaluate(target => {
              const given = {inputType: 'insertText', data: 'the\nbig', bubbles: true, cancelable: true};
              const word = document.createRange();
              word.selectNodeContents(target.querySelector('p')!);
              target.dispatchEvent(new InputEvent('beforeinput', {...given, targetRanges: [new StaticRange(word)]}));
            });
          },
        ],
        [
          'a picture behind a word in composition, after a pause',
          '<p>a树</p><p><img src="https://pictures.invalid/a.png"></p><p>bcd</p>',
          async () => {
            await keyboard.type('abcd');
            for (const _ of 'bcd') await keyboard.press('ArrowLeft');
            await typeWithIme(keys, '树');
            await page.waitForTimeout(REST);
            await text.evaluate(() => (globalThis as any).setContentImage('https://pictures.invalid/a.png'));
          },
        ],
        [
          'letters after a composition was undone',
          '<p>axbcd</p>',
          async () => {
            await keyboard.type('abcd');
            for (const _ of 'bcd') await keyboard.press('ArrowLeft');
            // one undo step takes back everything that was typed within a second
            await page.waitForTimeout(1000);
            await typeWithIme(keys, '树');
            await press('撤销');
            await keyboard.type('x');
          },
        ],
        [
          'a tool, in a browser that loses the caret with the focus',
          '<h2>a树xb</h2>',
          async () => {
            await text.evaluate(target =>
              target.addEventListener('blur', () => getSelection()!.removeAllRanges(), {once: true}),
            );
            await keyboard.type('ab');
            await keyboard.press('ArrowLeft');
            await typeWithIme(keys, '树');
            await press('标题');
            await keyboard.type('x');
          },
        ],
        [
          'plain text, pasted with HTML that contains no text',
          '<p>without tags</p>',
          () => paste(editor, '<meta charset="utf-8">'),
        ],
        [
          'selected text when a picture with a data URL is pasted',
          '<p>ab</p>',
          async () => {
            await keyboard.type('ab');
            await keyboard.press('Control+a');
            await paste(editor, '<img src="data:image/png;base64,AAAA">', '');
          },
        ],
        [
          'numbers and signs at the start of a line, which must not become a list',
          '<p>3. 2026. [] -</p><p>2026. x</p><p>[] x</p>',
          async () => {
            await keyboard.type('3. 2026. [] -');
            for (const line of ['2026. x', '[] x']) {
              await keyboard.press('Enter');
              await keyboard.type(line);
            }
          },
        ],
        [
          'pasted HTML whose line breaks count (pre-wrap)',
          '<p>一</p><p>二</p><p><br></p><ul><li>三</li></ul>',
          () => paste(editor, '<div style="white-space: pre-wrap">一\n二\n\n<ul>\n<li>三</li>\n</ul></div>'),
        ],
        [
          'a pasted picture',
          '<p><img src="https://pictures.invalid/a.png"></p>',
          () => paste(editor, '<img src="https://pictures.invalid/a.png">'),
        ],
      ];
      const actual: Record<string, string> = {};
      for (const [what, content, type] of cases) {
        await text.evaluate(() => (globalThis as any).setContentValue(''));
        await focusOn(text);
        await type();
        await becomesTrue(async () => (await value()).content === content, 2000);
        actual[what] = (await value()).content;
      }
      assert.deepEqual(actual, Object.fromEntries(cases));

      for (const word of ['一', '一\n二']) {
        await focusOn(text);
        await press('加粗');
        await typeWithIme(keys, word);
        await press('收起键盘');
        await page.waitForTimeout(REST);
        assert.ok(!(await text.evaluate(target => target.matches(':focus'))), 'the field does not get the focus back');
      }
    },
  },
  {
    name: 'editor stores exactly what is typed with an Android keyboard',
    async run(testbed) {
      await testbed.page.addInitScript(() =>
        Object.defineProperty(navigator, 'userAgent', {value: 'Mozilla/5.0 (Linux; Android 14)'}),
      );
      const {page, text, tool, value, holds} = await openEditor(testbed);
      const {keyboard} = page;
      const keys = await page.context().newCDPSession(page);
      await focusOn(text);
      await keyboard.insertText('ab\nbc\nde');
      await keyboard.press('Control+Home');
      await keyboard.press('End');
      await keyboard.press('Shift+ArrowDown');
      await typeWithIme(keys, 'hao');
      await keyboard.insertText('好');
      await holds('好');
      assert.equal((await value()).content, '<p>ab好</p><p>de</p>');

      // Android keyboards start a composition when a word is tapped
      await text.evaluate(target => {
        (globalThis as any).setContentValue('<p>a</p><p><strong>b</strong></p>');
        target.addEventListener('click', () => target.dispatchEvent(new CompositionEvent('compositionstart')), {
          once: true,
        });
      });
      await text.locator('strong').click();
      const isPressed = async () => (await tool('加粗').getAttribute('aria-pressed')) === 'true';
      await until(isPressed, 'the tool bar shows the format of the tapped word');
      await keyboard.press('Control+Home');
      await keyboard.press('Shift+End');
      await tool('加粗').click();
      await holds('<p><strong>a</strong></p>');
    },
  },
  {
    name: 'editor stores exactly what is typed in Safari',
    async run(testbed) {
      await testbed.page.addInitScript(() =>
        Object.defineProperty(navigator, 'vendor', {value: 'Apple Computer, Inc.'}),
      );
      const editor = await openEditor(testbed);
      const {page, frame, text, tool, value} = editor;
      const {keyboard} = page;
      const keys = await page.context().newCDPSession(page);
      const back = async (steps: number) => {
        for (let step = 0; step < steps; step += 1) await keyboard.press('ArrowLeft');
      };
      const viewport = page.locator('meta[name="viewport"]');
      assert.match(
        (await viewport.getAttribute('content'))!,
        /maximum-scale=1$/,
        'browsers don’t zoom in on fields with small letters',
      );

      const composed = async () => {
        await keyboard.type('abcd');
        await back(2);
        // one undo step takes back everything that was typed within a second
        await page.waitForTimeout(1000);
        await composeInSafari(editor, 'shu');
      };
      const comeBack = async (leave: () => Promise<void>) => {
        await composed();
        await leave();
        await page.waitForTimeout(REST);
        await focusOn(text);
        await keyboard.press('Control+End');
        await keyboard.type('x');
      };
      const cases: [what: string, begin: string, content: string, type: () => Promise<unknown>][] = [
        [
          'a composition that replaces selected text',
          '<blockquote>ab</blockquote><p>cd</p>',
          '<blockquote>a树d</blockquote>',
          async () => {
            await keyboard.press('Control+End');
            await back(1);
            await keyboard.down('Shift');
            await back(3);
            await keyboard.up('Shift');
            await deleteForWord(editor);
            await typeWithIme(keys, '树');
          },
        ],
        [
          'a composition that is undone before it has ended',
          '',
          '<p>abxcd</p>',
          async () => {
            await composed();
            await tool('撤销').click();
            await page.waitForTimeout(REST);
            await keyboard.type('x');
          },
        ],
        [
          'a tool during a composition',
          '',
          '<p>abshu<strong>x</strong>cd</p>',
          async () => {
            await composed();
            await tool('加粗').click();
            await page.waitForTimeout(REST);
            await keyboard.type('x');
          },
        ],
        [
          'letters after the keyboard was hidden during a composition',
          '',
          '<p>abshucdx</p>',
          () => comeBack(() => tool('收起键盘').click()),
        ],
        [
          'letters after the text lost the focus during a composition',
          '',
          '<p>abshucdx</p>',
          () => comeBack(() => text.evaluate(target => target.blur())),
        ],
        [
          'letters after a tap on a list’s bullet',
          '<ul><li>a</li><li>b</li></ul>',
          '<ul><li>a</li><li>xb</li></ul>',
          async () => {
            await text
              .locator('li')
              .last()
              .click({position: {x: 8, y: 15}});
            await keyboard.type('x');
          },
        ],
      ];
      const actual: Record<string, string> = {};
      for (const [what, begin, content, type] of cases) {
        await text.evaluate((_, html) => (globalThis as any).setContentValue(html), begin);
        await focusOn(text);
        await type();
        await becomesTrue(async () => (await value()).content === content, 2000);
        actual[what] = (await value()).content;
      }
      assert.deepEqual(actual, Object.fromEntries(cases.map(([what, _, content]) => [what, content])));

      const title = frame.locator('#title');
      await text.evaluate(() => (globalThis as any).setContentValue(''));
      await focusOn(text);
      await composed();
      await editor.holds('abshucd');
      await leaveDuringWord(editor);
      // the title is sent after all messages about the text. `fill` would move the focus, which ends the composition
      await title.evaluate((field: HTMLTextAreaElement) => {
        field.value = '题';
        field.dispatchEvent(new Event('input'));
      });
      await until(async () => (await value()).title === '题', 'the page has received the title');
      assert.equal((await value()).content, '<p>abshucd</p>', 'a page that closes must not lose the composed letters');

      await focusOn(title);
      await title.dispatchEvent('keydown', {key: 'Enter', keyCode: 229});
      assert.ok(
        await title.evaluate(field => field.matches(':focus')),
        'the Enter key that ends a composition must not leave the title',
      );

      await text.evaluate(() => (globalThis as any).setContentValue('<p>行</p>'.repeat(40)));
      await text.locator('p').nth(8).click();
      await text.evaluate(() => (globalThis as any).setBodyHeight('300'));
      await until(
        () =>
          text.evaluate(
            () =>
              getSelection()!.getRangeAt(0).getBoundingClientRect().bottom <=
              document.querySelector('main')!.getBoundingClientRect().bottom + 1,
          ),
        'the tapped line is above the keyboard',
      );
    },
  },
  {
    name: 'editor keeps the formats of a text from another editor',
    async run(testbed) {
      const editor = await openEditor(testbed);
      await editor.text.evaluate(() =>
        (globalThis as any).setContentValue(
          '<p style="text-align:center;line-height:3">中<span style="font-weight:700">粗</span></p>' +
            '<p style="text-indent:2em">缩<span style="font-style:italic">斜</span></p>' +
            '<p><span style="text-decoration:underline">线</span><span style="text-decoration:line-through">删</span></p>' +
            '<p><span style="color:rgb(255,0,0);background:yellow;font-size:40px">红</span></p>',
        ),
      );
      await focusOn(editor.text);
      await editor.page.keyboard.press('Control+End');
      await editor.page.keyboard.type('完');
      await editor.holds('完');
      assert.equal(
        (await editor.value()).content,
        '<p style="text-align: center;">中<strong>粗</strong></p><p>&nbsp;&nbsp;&nbsp; 缩<em>斜</em></p>' +
          '<p><u>线</u><s>删</s></p>' +
          '<p><span style="background-color: yellow; color: rgb(255, 0, 0);">红完</span></p>',
      );
    },
  },
  {
    name: 'editor for old systems writes the same HTML as the current one',
    async run(testbed) {
      const {page, backend} = testbed;
      await testbed.start();
      await signIn(testbed);
      await restart(testbed, true, '?version=19');
      await openScene(page, 'PUBLISH_ARTICLE', {category: 'originalFeed', tags: []});
      const frame = page.frameLocator('iframe').last();
      const text = frame.locator('.ql-editor');
      await text.waitFor();
      await page.getByLabel('加载中').last().waitFor({state: 'detached'});
      await focusOn(text);
      await page.getByLabel('文字').waitFor();
      await page.keyboard.insertText('树是外公种的，他走以后每年五月还是挂满了');
      const keys = await page.context().newCDPSession(page);
      await typeWithIme(keys, '果子');
      // the native tool bar of a phone only calls `receive`: the text keeps the focus, and the composition goes on
      await text.evaluate(() => (globalThis as any).receive('blockquote'));
      await typeWithIme(keys, '。');
      await page.getByLabel('文字').click();
      await page.getByLabel('标题', {exact: true}).last().click();
      await text.locator('h2').waitFor();
      await choosePhoto(testbed, page.getByLabel('插入图片'));
      await text.locator('img:not(.waiting)').waitFor();
      const title = frame.locator('#title');
      // a page that has just opened ignores presses for a moment
      await until(async () => {
        await title.click();
        return title.evaluate(field => field.matches(':focus'));
      }, 'the title has the focus');
      await page.keyboard.insertText('枇杷树');
      await page.getByText('保存成功').waitFor();
      const saved = () => backend.objects('Article').find(({title}) => title === '枇杷树');
      await until(
        () => /^<h2>树是.*满了果子。<\/h2>.*<img src="http/s.test(contentOf(saved())),
        'the draft contains the whole text',
      );
      assert.equal(saved()?.wordCount, 23);

      await chooseTargets(page);
      await page.getByText('投稿到社区').click();
      await page.getByText('完成', {exact: true}).last().click();
      await page.getByText(/^发布成功/).waitFor();
      const feed = backend.objects('Feed').find(({title}) => title === '枇杷树');
      assert.equal(feed?.article, saved()?.objectId);
      await page.getByText('立即体验').click();
      const article = page.locator('iframe').last().contentFrame().locator('article');
      await article.locator('h2', {hasText: '树是外公种的'}).waitFor();
      await until(
        () => article.locator('img').evaluate((picture: any) => picture.naturalWidth > 0),
        'the picture shows',
      );
      await testbed.shoot('published');
    },
  },
];
