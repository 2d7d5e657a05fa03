import {type Flow, LARGE, SMALL} from '../flow';
import {open, signIn} from '../steps';

const who = {student: {phone: '13800000001', nickname: '林小满'}, teacher: {phone: '13800000002', nickname: '沈砚秋'}};
export const flows: Flow[] = (['student', 'teacher'] as const).flatMap(name =>
  [SMALL, LARGE].map(size => ({
    name: `zzlook ${name} ${size.width}`,
    size,
    async run(stage) {
      const {page, start, shoot} = stage;
      await start();
      await signIn(stage, who[name]);
      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await page.waitForTimeout(1000);
      await shoot('index');
      for (const kind of ['版块', '专栏', '校园', '活动练笔']) {
        await page.getByText(kind, {exact: true}).last().click();
        await page.waitForTimeout(1500);
        await shoot(`list-${kind}`);
        const rows = page.getByRole('button', {name: /的主页$/});
        const count = await rows.count();
        for (let at = 0; at < count; at += 1) {
          const box = await rows.nth(at).boundingBox();
          await page.mouse.click(box!.x + 120, box!.y + 20);
          await page.waitForTimeout(1500);
          await shoot(`detail-${kind}-${at}`);
          await page.getByRole('button', {name: '返回', exact: true}).last().click();
          await page.waitForTimeout(700);
        }
        await shoot(`after-${kind}`);
        await page.getByRole('button', {name: '返回', exact: true}).last().click();
        await page.waitForTimeout(700);
      }
      await shoot('index-after');
      await open(page, 'BANNER_DETAIL', {url: `${stage.url}/pages/about`, btnType: 'campus_support', containerStyle: {backgroundColor: '#85c668'}});
      await page.waitForTimeout(1500);
      await shoot('support');
      await page.getByText('申请成为校园负责人').click();
      await page.waitForTimeout(1500);
      await shoot('desk');
    },
  })),
);
