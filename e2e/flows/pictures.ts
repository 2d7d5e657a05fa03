import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {body, editor, openNewArticle} from '../editorSteps';
import {type Flow, type Testbed, until} from '../flow';
import {choosePhoto, openChat, openScene, signIn} from '../steps';

/** Chooses a picture on the page `?gallery=widgets`, in the field that uploads pictures at once. */
async function pick({page, url}: Testbed) {
  const photo = await fetch(`${url}/pictures/cover/spring.png`);
  const buffer = Buffer.from(await photo.arrayBuffer());
  await page.getByTestId('widgets: picking and uploading').getByLabel('选择图片').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选取').click()]);
  await chooser.setFiles({name: 'spring.png', mimeType: 'image/png', buffer});
}

/** Width and height, which stand at these positions of every PNG file. */
const sizeOf = (png: Buffer) => [png.readUInt32BE(16), png.readUInt32BE(20)];

/** Draws a photo of a written page, four times as high as wide. */
const drawPage = async (page: Page) => {
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), {width: 900, height: 3600});
    const pen = canvas.getContext('2d')!;
    pen.fillStyle = '#fbf5e6';
    pen.fillRect(0, 0, 900, 3600);
    pen.fillStyle = '#333';
    pen.font = '60px sans-serif';
    for (let line = 1; line <= 40; line += 1) pen.fillText(`第${line}行，外婆的秤`, 60, line * 88);
    return canvas.toDataURL('image/png');
  });
  return Buffer.from(address.split(',')[1], 'base64');
};

export const flows: Flow[] = [
  {
    name: 'picture in a text or a chat is not cropped',
    async run(testbed) {
      const {page, url, start, backend, shoot} = testbed;
      await start();
      await signIn(testbed);
      const photo = await drawPage(page);
      const {objectId} = backend.objects('_User').find(({nickname}) => nickname === '沈砚秋')!;
      await openScene(page, 'PERSONAL_PROFILE', {userId: objectId});
      await openChat(page);
      await choosePhoto(testbed, page.getByLabel('发送图片'), photo);
      await page.getByLabel('图片', {exact: true}).last().waitFor();
      const stored = async (count: number) => {
        const files = () => backend.objects('_File').filter(({token}) => !token);
        await until(() => files().length === count, 'the picture is uploaded');
        const file = await fetch(`${url}/files/${files().at(-1)!.key}`);
        return sizeOf(Buffer.from(await file.arrayBuffer()));
      };
      const inChat = await stored(1);
      await shoot('chat');

      await openNewArticle(page);
      const tool = (name: string) => editor(page).getByRole('button', {name, exact: true});
      await choosePhoto(testbed, tool('添加封面'), photo);
      const asCover = await stored(2);
      await choosePhoto(testbed, tool('插入图片'), photo);
      const inText = await stored(3);
      await body(page).locator('img:not(.waiting)').waitFor();
      await shoot('text');
      assert.deepEqual({inChat, asCover, inText}, {inChat: [750, 3000], asCover: [750, 750], inText: [750, 3000]});
    },
  },
  {
    name: 'picture: a chosen photo is cropped and uploaded, and a refused upload says why',
    async run(testbed) {
      const {page, url, backend, shoot} = testbed;
      await page.goto(`${url}/?gallery=widgets`);
      await pick(testbed);
      const state = page.getByTestId('upload');
      await state.filter({hasText: '上传完成'}).waitFor();
      await shoot('uploaded');
      const address = (await state.innerText()).split(' ').at(-1) ?? '';
      const stored = Buffer.from(await (await fetch(address)).arrayBuffer());
      assert.deepEqual(
        sizeOf(stored),
        [400, 400],
        'of a picture with 800 x 400 pixels, the square in the middle is stored',
      );
      assert.equal(await page.getByTestId('percent').evaluate(bar => bar.style.width), '100%');

      backend.answer({func: 'POST /fileTokens', error: {code: 403, message: '没有空间了'}});
      await pick(testbed);
      await state.filter({hasText: '上传失败：没有空间了'}).waitFor();
      await shoot('refused');
      await until(() => backend.objects('_File').length === 1, 'the refused picture is not stored');
    },
  },
];
