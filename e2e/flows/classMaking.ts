import assert from 'node:assert/strict';
import {type Flow, until} from '../flow';
import {button, choosePhoto, middleOf, open, REQUESTS, STUDENT, signIn, tapTwice} from '../steps';

const CREATE = 'wexaCreateGroup_2';
const WORDS = '把每天的一句话攒起来。';

export const flows: Flow[] = [
  {
    name: 'classes: a student makes one and hands on its code',
    async run(stage) {
      const {page, start, backend, shoot} = stage;
      await start();
      await signIn(stage);
      await open(page, 'CREATE_CLASSSITE');
      const done = button(page, '完成');
      const cover = page.getByText('设置封面图');
      // the last message may still lie over the button
      const isRefused = (mistake: string) =>
        until(async () => {
          await done.click();
          return page.getByText(mistake).isVisible();
        }, `it says ${mistake}`);
      await isRefused('请上传封面图');

      // a cover that didn't arrive isn't taken for one
      await page.route(REQUESTS, route => route.abort());
      await choosePhoto(stage, cover);
      await page.getByText('网络错误').waitFor();
      await page.unroute(REQUESTS);
      await isRefused('请上传封面图');
      await choosePhoto(stage, button(page, '选择图片'));
      await until(() => backend.objects('_File').length === 1, 'the cover is uploaded');
      await isRefused('请选择学校');

      await button(page, '选择你的学校').click();
      await page.getByText('纸鹤中学', {exact: true}).filter({visible: true}).click();
      await button(page, '纸鹤中学').last().waitFor();
      await isRefused('班级名不能为空');
      await button(page, '请选择年级').click();
      await page.getByText('初中', {exact: true}).click();
      const number = page.getByPlaceholder('请输入你的班号(例:1608)');
      await number.fill('1a');
      await isRefused('班级号不能小于2位');
      await number.fill('1608');
      await page.getByPlaceholder('向大家介绍你的班级吧').fill(WORDS);

      backend.answer({func: CREATE, error: {code: 202, message: 'taken'}, times: 1});
      await done.click();
      await page.getByText('该班级已经存在').waitFor();
      assert.equal(await number.inputValue(), '1608');
      const asked = backend.calls().at(-1)!.n;
      backend.answer({func: CREATE, delay: 1500, times: 1});
      await tapTwice(page, await middleOf(done));
      await page.getByText('哇! 一颗班级新星冉冉升起').waitFor();
      assert.equal(backend.calls(asked).filter(({func}) => func === CREATE).length, 1);

      const made = backend.objects('Group').find(({name}) => name === '初1608')!;
      assert.deepEqual([made.grade, made.campus, made.desc, made.status], ['初中', '纸鹤中学', WORDS, 'unrecognized']);
      await page.getByText(made.inviteCode, {exact: true}).waitFor();
      await shoot('code');
      // all pages share one clipboard: only what this one puts there counts
      await page.evaluate(() => {
        const {navigator} = globalThis as any;
        navigator.clipboard.writeText = async (text: string) => {
          navigator.copied = text;
        };
      });
      await button(page, '一键复制').click();
      await page.getByText('内容已复制到剪贴板').waitFor();
      assert.equal(
        await page.evaluate(() => (globalThis as any).navigator.copied),
        `【WEXA】${STUDENT.nickname}邀请你加入初1608班，班级邀请码:${made.inviteCode}`,
      );
      await done.click();
      await page.getByTestId('GROUP_DETAIL_VIEW').waitFor();
    },
  },
];
