import assert from 'node:assert/strict';
import type {Flow} from '../flow';
import {until} from '../flow';

export const flows: Flow[] = [
  {
    name: 'start',
    async run({page, url, backend, shoot}) {
      const begin = Date.now();
      await page.goto(url);
      await shoot('launch');
      await page.getByLabel('我的').waitFor();
      assert(Date.now() - begin >= 3000, 'the launch view stays for three seconds');
      await shoot('home');
      await until(() => backend.calls().some(({func}) => func === 'wexaFetchHomePageConfig'), 'the configuration is asked');
    },
  },
];
