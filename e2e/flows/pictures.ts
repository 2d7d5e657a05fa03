import assert from 'node:assert/strict';
import {type Flow, type Stage, until} from '../flow';

/** The gallery holds a field whose picture is uploaded at once. */
async function pick({page, url}: Stage) {
  const photo = await fetch(`${url}/pictures/cover/spring.png`);
  const buffer = Buffer.from(await photo.arrayBuffer());
  await page.getByTestId('widgets: picking and uploading').getByLabel('选择图片').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选取').click()]);
  await chooser.setFiles({name: 'spring.png', mimeType: 'image/png', buffer});
}

/** PNG files tell their size at the same place. */
const sizeOf = (png: Buffer) => [png.readUInt32BE(16), png.readUInt32BE(20)];

export const flows: Flow[] = [
  {
    name: 'picture picked, cropped and uploaded',
    async run(stage) {
      const {page, url, backend, shoot} = stage;
      await page.goto(`${url}/?gallery=widgets`);
      await pick(stage);
      const state = page.getByTestId('upload');
      await state.filter({hasText: '上传完成'}).waitFor();
      await shoot('uploaded');
      const address = (await state.innerText()).split(' ').at(-1) ?? '';
      const stored = Buffer.from(await (await fetch(address)).arrayBuffer());
      assert.deepEqual(sizeOf(stored), [400, 400], 'the middle of 800 x 400 is stored');
      assert.equal(await page.getByTestId('percent').evaluate(bar => bar.style.width), '100%');

      backend.answer({func: 'POST /fileTokens', error: {code: 403, message: '没有空间了'}});
      await pick(stage);
      await state.filter({hasText: '上传失败：没有空间了'}).waitFor();
      await shoot('refused');
      await until(() => backend.objects('_File').length === 1, 'nothing more is stored');
    },
  },
];
