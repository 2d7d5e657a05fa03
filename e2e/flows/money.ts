import {type Flow, until} from '../flow';
import {openScene, signIn, tab} from '../steps';

export const flows: Flow[] = [
  {
    name: 'records of money and points can be loaded again after a failure',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const refuse = (func: string) => backend.answer({func, error: {code: 1, message: 'no'}, times: 1});
      const again = () => page.getByText('点击重新加载').last().click();
      await start();
      await signIn(testbed);

      refuse('wexaFetchUserIncomeAndExpenditureRecord');
      await openScene(page, 'MY_WALLET');
      await again();
      await page.getByText('写作活动奖金').first().waitFor();
      await page.getByRole('tab', {name: '支出'}).click();
      await page.getByText('写作活动奖金').first().waitFor({state: 'hidden'});

      refuse('wexaFetchMilesRecords');
      await openScene(page, 'MILEAGE_WEXA');
      await again();
      await page.getByText('邀请好友奖励').first().waitFor();

      refuse('wexaFetchUserIntegralDetails');
      await openScene(page, 'INTERGRAL_VIEW');
      await again();
      await page.getByText('发布文章').last().waitFor();
      refuse('wexaFetchUserIntegralDetails');
      const toTheEnd = async (text: string) => {
        const end = page.getByText(text, {exact: true});
        await page.getByText('发布文章').first().hover();
        await until(async () => {
          await page.mouse.wheel(0, 600);
          return end.isVisible();
        }, `the list ends with ${text}`);
      };
      await toTheEnd('点击重新加载');
      await again();
      await toTheEnd('完善个人资料');
      await tab(page, '扣除记录').click();
      await page.getByText('重复发布，扣除积分').waitFor();
    },
  },
];
