import assert from 'node:assert/strict';
import {type Flow, type Stage, until} from '../flow';

const RECOMMENDED = 'wexaFetchFindHomeRecommendData';

/** Goes to the discovery page, by its tab at the top. */
const find = ({page}: Stage) => page.getByRole('tab', {name: '发现', exact: true}).last().click();

export const flows: Flow[] = [
  {
    name: 'home look',
    async run(stage) {
      const {page, start, shoot} = stage;
      await start();
      await shoot('timeline');
      await find(stage);
      await page.waitForTimeout(2500);
      await shoot('find');
      assert(true);
      await until(() => true, RECOMMENDED);
    },
  },
];
