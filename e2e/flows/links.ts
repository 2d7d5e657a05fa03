import type {Flow} from '../flow';

export const flows: Flow[] = [
  {
    name: 'links: a link that starts the client opens over the home tabs',
    async run({page, url}) {
      const tab = page.getByLabel('我的').first();
      await page.goto(`${url}?link=appwexa://user/42`);
      await tab.waitFor({state: 'attached'});
      await tab.waitFor({state: 'hidden'});
      await page.goBack();
      await tab.waitFor();
    },
  },
  {
    name: 'links: a link opens the list of the most followed columns',
    async run({page, url}) {
      await page.goto(`${url}?link=appwexa://follow/recommend/columns`);
      await page.getByText('热门专栏').waitFor();
      await page
        .getByText(/人关注/)
        .first()
        .waitFor();
    },
  },
];
