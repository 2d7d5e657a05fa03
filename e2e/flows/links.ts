import type {Flow} from '../flow';

export const flows: Flow[] = [
  {
    name: 'links: the launching address opens over the home tabs',
    async run({page, url}) {
      const tab = page.getByLabel('我的').first();
      await page.goto(`${url}?link=appwexa://user/42`);
      await tab.waitFor({state: 'attached'});
      await tab.waitFor({state: 'hidden'});
      await page.goBack();
      await tab.waitFor();
    },
  },
];
