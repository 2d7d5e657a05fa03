import assert from 'node:assert/strict';
import type {Flow, Testbed} from '../flow';
import {LARGE_PHONE, until} from '../flow';

async function openGallery({page, url}: Testbed) {
  await page.goto(`${url}?gallery=rich%20text`);
  return (name: string) => {
    const exhibit = page.getByTestId(`rich text: ${name}`);
    return {exhibit, frame: exhibit.locator('iframe'), text: exhibit.frameLocator('iframe').locator('article')};
  };
}

export const flows: Flow[] = [
  {
    name: 'rich text: the view is as high as its content, and shows content that loads or changes later',
    size: LARGE_PHONE,
    async run(testbed) {
      const shown = await openGallery(testbed);
      const long = shown('long');
      await long.text.getByText('两只白头翁').waitFor();
      const heights = async () => [
        await long.frame.evaluate(frame => frame.clientHeight),
        await long.text.evaluate(() => Math.ceil(document.querySelector('main')!.getBoundingClientRect().height)),
      ];
      await until(async () => {
        const [frame, content] = await heights();
        return frame === content && frame > 1000;
      }, 'the view is as high as its content');

      const arriving = shown('arriving');
      await arriving.exhibit.getByText('载入').dispatchEvent('click');
      await arriving.text.getByText('到了').waitFor();
      await arriving.exhibit.getByText('修改').dispatchEvent('click');
      await arriving.text.getByText('改过').waitFor();
    },
  },
  {
    name: 'rich text reports taps on pictures and links',
    async run(testbed) {
      const {page, shoot} = testbed;
      const shown = await openGallery(testbed);
      const picture = shown('long').text.locator('img').nth(1);
      const [address] = ((await picture.getAttribute('src')) ?? '').split('?');
      await picture.dispatchEvent('click');
      const enlarged = page.locator(`img[src^="${address}?imageView2/0/w/500"]`);
      await until(async () => (await enlarged.boundingBox())?.x === 0, 'the tapped picture shows first');
      await shoot('picture');
      await page.goBack();
      await page.getByTestId('gallery').waitFor();
      await shown('mixed').text.getByText('周老师的主页').dispatchEvent('click');
      await page.getByTestId('gallery').waitFor({state: 'hidden'});
    },
  },
  {
    name: 'rich text runs no scripts from the text',
    async run(testbed) {
      const {page} = testbed;
      const said: string[] = [];
      await page.exposeFunction('said', (text: string) => said.push(text));
      await page.addInitScript(() => {
        if (window === top) addEventListener('message', ({data}) => (window as any).said(String(data)));
      });
      const shown = await openGallery(testbed);
      const {text} = shown('nasty');
      await text.getByText('最后一段。').waitFor();
      await text.getByText(`it's "quoted" \\`).waitFor();
      for (const name of ['脚本链接', '数据链接', '按钮']) await text.getByText(name).dispatchEvent('click');
      await text.locator('img').last().dispatchEvent('click');
      // messages arrive in order: if a script had sent one, it would arrive before the report of the last tap
      await until(() => said.some(message => message.startsWith('ImageView')), 'the last tap is reported');
      assert.deepEqual(
        said.filter(message => message.startsWith('URL:')),
        [],
      );
    },
  },
  {
    name: 'rich text: no markup makes an article endlessly high',
    async run(testbed) {
      const {text} = (await openGallery(testbed))('short');
      const heights = await text.evaluate(() =>
        [
          ...['height', 'line-height', 'padding', 'margin-top', 'font-size', 'border-top-width', 'zoom'].map(
            style => `<p style="color:red;border-style:solid;${style}:50000px">一</p>`,
          ),
          '<table height="50000"><tr><td height="50000" style="height:50000px">一</td></tr></table>',
          '<table border="50000" cellpadding="50000"><tr><td>一</td></tr></table>',
          '<img height="50000"><img border="50000"><img style="height:50000px" alt="一">',
          '<hr size="50000">一',
          `${'<big>'.repeat(50)}一`,
          ...['<ul><li>', '<blockquote>', '<blockquote><ol><li>', '<dl><dd>', '<fieldset>', '<main>'].map(
            tags => tags.repeat(45) + '一'.repeat(60),
          ),
          `<table><tr><td nowrap>${'一'.repeat(3000)}</td></tr><tr><td><img></td></tr></table>`,
        ].map(html => {
          (globalThis as any).appendContent(html);
          return document.querySelector('main')!.getBoundingClientRect().height;
        }),
      );
      assert(
        heights.every(height => height < 1000),
        `one of these heights is too large: ${heights}`,
      );
      const indents = await text.evaluate(() =>
        ['2em', '21pt', '2rem', '0.74cm', '0.3in', '10%', '20em', '9in', '-2em'].map(indent => {
          (globalThis as any).appendContent(`<p style="text-indent:${indent}">一</p>`);
          return document.querySelector<any>('article p').style.textIndent;
        }),
      );
      assert.deepEqual(indents, ['2em', '21pt', '2rem', '0.74cm', '0.3in', '10%', '', '', '']);
      const narrow = await text.evaluate(async article => {
        const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="900000"/>';
        (globalThis as any).appendContent(`<img src="data:image/svg+xml,${encodeURIComponent(svg)}">`);
        const picture = article.querySelector('img')!;
        await new Promise(resolve => picture.addEventListener('load', resolve));
        return picture.clientHeight;
      });
      assert.equal(narrow, 10000);
    },
  },
  {
    name: 'rich text: no markup blocks the page for long',
    async run(testbed) {
      const {text} = (await openGallery(testbed))('short');
      for (const piece of ['<b></p>', '<b>', '<img src="', ' ']) {
        const time = await text.evaluate(
          (_, html) => {
            const begin = performance.now();
            (globalThis as any).appendContent(html);
            document.body.getBoundingClientRect();
            return performance.now() - begin;
          },
          piece.repeat(100_000 / piece.length),
        );
        assert(time < 5000, `${piece} took ${time} ms`);
      }
    },
  },
];
