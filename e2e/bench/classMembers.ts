import type {Browser} from 'playwright-core';
import type {BackendControl} from '@/backend/control';
import {pictureUrl} from '@/backend/pictures';
import {groupId} from '@/backend/seeds/groups';
import {SMALL_PHONE} from '../flow';
import {openScene} from '../steps';
import {measureScrolling} from './lists';
import {MAX_MOUNTED_ROWS} from './profile';

const CLASS = groupId('初中2班', '纸鹤中学');
const MEMBERS = 1000;
/** The URL of every member's avatar contains this name, by which `measureScrolling` finds the rows. */
const FACE = '同学';

/** Counts the mounted rows while a class with 1,000 members scrolls. */
export async function measureClass(browser: Browser, url: string, backend: BackendControl) {
  const [{createdAt, updatedAt}] = backend.objects('GroupMember');
  const membList = Array.from({length: MEMBERS}, (_, index) => {
    const objectId = `pupil${index}`;
    const user = {
      objectId,
      nickname: `同学${index}`,
      avatar: pictureUrl('girl', FACE),
      type: 'normal',
      createdAt,
      updatedAt,
    };
    const part = {isOwner: false, isAdmin: false, isEditor: false, createdAt, updatedAt};
    return {membInfo: {...part, objectId: `m${index}`, user: {objectId}}, userInfo: user};
  });
  backend.answer({func: 'wexaGetGroupMembers', answer: {membList, totalCnt: MEMBERS, maleCnt: 500, femaleCnt: 500}});
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await openScene(page, 'CLASS_MEMBERS', {groupId: CLASS});
  const {mostRows} = await measureScrolling(page, `img[src*="${encodeURI(FACE)}"]`);
  await page.getByText(`同学${MEMBERS - 1}`).waitFor();
  await page.close();
  return [
    {what: 'mounted rows of 1,000 class members', value: mostRows, baseline: MAX_MOUNTED_ROWS, goal: 1, unit: ''},
  ];
}
