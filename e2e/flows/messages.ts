import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {becomesTrue, type Flow, resetStorageBeforeStart, SMALL_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  openChat,
  openScene,
  STUDENT,
  savedUserId,
  signIn,
  signOut,
} from '../steps';
import {swipe} from './home';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

/** The last match: pages below have back buttons, too. */
const back = (page: Page) => page.getByRole('button', {name: '返回', exact: true}).last();

const openMessages = async ({page}: Pick<Testbed, 'page'>, name = '私信') => {
  await page.getByRole('tab', {name: '消息', exact: true}).click();
  await page.getByRole('tab', {name, exact: true}).click();
};

const write = async ({page}: Pick<Testbed, 'page'>, text: string) => {
  await page.getByPlaceholder('请输入消息').fill(text);
  await page.getByText('发送', {exact: true}).click();
};

/** The last match, because the list of chats below also shows texts. */
const said = ({page}: Pick<Testbed, 'page'>, text: string) => page.getByText(text, {exact: true}).last();

const sentTexts = ({backend}: Testbed) =>
  backend.objects('Message').map(({data}) => JSON.parse(data)._lctext as string);

/** The chats as they are stored on the device, in JSON. */
const storedChats = ({page}: Pick<Testbed, 'page'>) =>
  page.evaluate(
    () =>
      new Promise<string>(resolve => {
        const opening = indexedDB.open('wexa');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('texts').objectStore('texts').get('wexa_prod:REALTIME');
          reading.onsuccess = () => resolve(reading.result ?? '');
        };
      }),
  );

/** Scrolls to the first loaded message, and loads older messages with `pull`. The visible messages must not move. */
async function readOlder({page}: Testbed, pull: () => Promise<void>) {
  const rows = page.locator('[data-row]').filter({visible: true});
  let last = '';
  await until(async () => {
    // scroll by script, because the mouse wheel would already load older messages
    await rows.first().evaluate((row: any) => row.parentElement.parentElement.scrollTo(0, 0));
    const first = await page.locator('[data-row][data-index="0"]').last().boundingBox();
    // compare two positions: the page may still be sliding in, or the list scrolling
    const before = last;
    last = JSON.stringify(first);
    return last === before && (first?.y ?? -1) > 0;
  }, 'the first message shows and no longer moves');
  const key = await page.locator('[data-row][data-index="1"]').last().getAttribute('data-row');
  const row = page.locator(`[data-row="${key}"]`);
  const place = async () => (await row.boundingBox())?.y ?? -1;
  const [before, known] = [await place(), await rows.count()];
  await until(async () => {
    await pull();
    // a busy machine can miss the gesture
    return becomesTrue(async () => (await rows.count()) > known, 10_000);
  }, 'older messages have loaded');
  // while the loading spinner shows, it pushes the messages down
  await until(
    async () => Math.abs((await place()) - before) < 40,
    'the visible messages are back at their old position',
  );
}

/** Another browser on the same backend, for a second user. */
async function secondPhone({
  context,
  url,
}: Testbed): Promise<Pick<Testbed, 'page' | 'start'> & {close(): Promise<void>}> {
  const other = await context.browser()!.newContext({viewport: SMALL_PHONE, deviceScaleFactor: 2, hasTouch: true});
  other.setDefaultTimeout(15_000);
  const page = await other.newPage();
  await resetStorageBeforeStart(page, url);
  return {
    page,
    async start() {
      await page.goto(url);
      await page.getByRole('tab').first().or(page.getByLabel('我的')).first().waitFor();
    },
    close: () => other.close(),
  };
}

export const flows: Flow[] = [
  {
    name: 'messages between two phones arrive in an open chat, and are counted otherwise',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const other = await secondPhone(testbed);
      try {
        await start();
        await signIn(testbed);
        const {objectId} = backend.objects('_User').find(row => row.nickname === TEACHER.nickname)!;
        await openScene(page, 'PERSONAL_PROFILE', {userId: objectId});
        await openChat(page);
        await write(testbed, '老师，第二稿写好了');
        // the field keeps the focus for the next message
        await page.locator('textarea:focus').waitFor();

        await other.start();
        await signIn(other as unknown as Testbed, TEACHER);
        await openMessages(other);
        await other.page.getByText('老师，第二稿写好了').click();
        await write(other, '我晚上看');
        await said(testbed, '我晚上看').waitFor();
        await write(testbed, '谢谢老师');
        await said(other, '谢谢老师').waitFor();

        const [chooser] = await Promise.all([
          page.waitForEvent('filechooser'),
          page
            .getByLabel('发送图片')
            .click()
            .then(() => page.getByText('从相册选择').click()),
        ]);
        await chooser.setFiles('app/img/message@3x.png');
        await other.page.getByLabel('图片', {exact: true}).last().waitFor();

        await back(page).click();
        await back(page).click();
        await write(other, '别忘了标题');
        await openMessages(testbed);
        await page.getByText('别忘了标题').waitFor();
        await until(
          () => page.getByText('1', {exact: true}).filter({visible: true}).count(),
          'the number of unread messages shows',
        );
      } finally {
        await other.close();
      }
    },
  },
  {
    name: 'messages over a connection that breaks arrive once',
    async run(testbed) {
      const {page, start, backend} = testbed;
      backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: '开始'});
      await start();
      await signIn(testbed);
      await openMessages(testbed);
      await page.getByText('开始').click();
      const texts: string[] = [];
      for (let round = 0; round < 4; round += 1) {
        const [mine, theirs] = [`我说${round}`, `他说${round}`];
        texts.push(mine, theirs);
        if (round % 2) backend.realtime('cut');
        await write(testbed, mine);
        backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: theirs});
        if (!(round % 2)) backend.realtime('cut');
      }
      for (const text of texts) await said(testbed, text).waitFor({timeout: 20_000});
      // a message that couldn't be sent is marked, and a press on the mark sends it again
      backend.realtime('refused');
      await write(testbed, '断网时写的');
      await page.getByLabel('重新发送').waitFor({timeout: 20_000});
      backend.realtime('open');
      await until(
        async () => {
          // on a busy machine other messages may have timed out, too
          const again = page.getByLabel('重新发送').first();
          if (await again.isVisible()) await again.click({timeout: 500}).catch(() => undefined);
          return [...texts, '断网时写的'].every(text => sentTexts(testbed).includes(text));
        },
        'the message is sent',
        40_000,
      );
      await until(async () => !(await page.getByLabel('重新发送').count()), 'no message is marked as unsent');
      for (const text of [...texts, '断网时写的']) {
        assert.equal(sentTexts(testbed).filter(one => one === text).length, 1, text);
        // the list of chats below also shows the last message
        const copies = text === '断网时写的' ? 2 : 1;
        assert.equal(await page.getByText(text, {exact: true}).count(), copies, text);
      }
    },
  },
  {
    name: 'messages that were not sent are stored for their author alone',
    async run(testbed) {
      const {page, context, start, backend} = testbed;
      backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: '只给小满看'});
      await start();
      await signIn(testbed);
      await openMessages(testbed);
      await page.getByText('只给小满看').click();
      await page.getByPlaceholder('请输入消息').waitFor();
      const hasLoaded = () =>
        performance.getEntriesByType('resource').some(({name}) => name.includes('message_resend'));
      await until(() => page.evaluate(hasLoaded), 'the picture for unsent messages has loaded');
      backend.realtime('refused');
      await context.setOffline(true);
      await write(testbed, '还没发出去的话');
      const sign = page.getByLabel('重新发送');
      await sign.waitFor({state: 'attached', timeout: 20_000});
      await until(async () => (await sign.boundingBox())?.width === 23, 'the mark has its final size');
      const hasCome = (picture: any) => picture.naturalWidth > 0;
      await until(() => sign.locator('img').evaluate(hasCome), 'the mark’s picture shows without the network');
      await context.setOffline(false);
      await back(page).click();
      backend.realtime('open');
      await page.getByLabel('我的', {exact: true}).click();
      await signOut(page);
      await until(
        async () => !(await storedChats(testbed)).includes('只给小满看'),
        'received messages are deleted from the device',
      );
      assert.ok((await storedChats(testbed)).includes('还没发出去的话'));

      await signIn(testbed, TEACHER);
      await openMessages(testbed);
      await page.getByText(STUDENT.nickname).first().waitFor();
      assert.equal(await page.getByText('还没发出去的话').count(), 0);
      await page.getByLabel('我的', {exact: true}).click();
      await signOut(page);
      await signIn(testbed);
      await openMessages(testbed);
      await page.getByText(TEACHER.nickname, {exact: true}).click();
      await said(testbed, '还没发出去的话').waitFor();
      await page.getByLabel('重新发送').click();
      await until(() => sentTexts(testbed).includes('还没发出去的话'), 'the message is sent');
    },
  },
  {
    name: 'messages that a closed window could not send show in the next one',
    async run(testbed) {
      const {page, context, url, start, backend} = testbed;
      backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: '开始'});
      await start();
      await signIn(testbed);
      await until(() => savedUserId(page), 'the sign-in is stored');
      const other = {page: await context.newPage()};
      await other.page.goto(url);
      for (const window of [testbed, other]) {
        await openMessages(window);
        await window.page.getByText('开始').click();
      }
      backend.realtime('refused');
      const texts = ['那边没发出去的', '这边没发出去的'];
      for (const [at, window] of [other, testbed].entries()) {
        await write(window, texts[at]);
        await window.page.getByLabel('重新发送').waitFor();
        await until(
          async () => (await storedChats(testbed)).includes(texts[at]),
          'the message is stored on the device',
        );
        if (window === other) await other.page.close();
      }
      backend.realtime('open');
      await start();
      await openMessages(testbed);
      await page.getByText(TEACHER.nickname, {exact: true}).click();
      for (const text of texts) await said(testbed, text).waitFor();
      assert.equal(await page.getByLabel('重新发送').count(), 2);
    },
  },
  {
    name: 'messages show from the cache while the backend is down, and load when it is back',
    async run(testbed) {
      const {page, start, backend} = testbed;
      backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: '在吗'});
      await start();
      await signIn(testbed);
      await openMessages(testbed);
      await page.getByText('在吗').click();
      await readOlder(testbed, () => swipe(page, [180, 200], [180, 400]));
      await page.mouse.move(180, 300);
      await readOlder(testbed, () => page.mouse.wheel(0, -100));
      await back(page).click();
      await page.route(API_URL_PATTERN, delayRequest);
      await openMessages(testbed);
      await page.getByText('在吗').last().waitFor();
      await until(async () => (await storedChats(testbed)).includes('在吗'), 'the message is stored on the device');
      await page.unroute(API_URL_PATTERN);
      backend.realtime('refused');
      await page.route(API_URL_PATTERN, route => route.abort());
      await start();
      await openMessages(testbed);
      // cached chats show, and no placeholder for an empty list
      await page.getByText('在吗').waitFor();
      assert.equal(await page.getByText('去围观美文,与笔友们一起交流吧').count(), 0);
      await page.getByText('在吗').click();
      await write(testbed, '在的');
      await page.getByLabel('重新发送').waitFor({timeout: 40_000});
      await back(page).click();
      // the list couldn't load when it opened, so it must load once there is a connection
      backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text: '那明天说'});
      await page.unroute(API_URL_PATTERN);
      backend.realtime('open');
      await page.getByText('那明天说').waitFor({timeout: 40_000});
    },
  },
  {
    name: 'messages count as read while their chat shows',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const say = (text: string) => backend.message({from: TEACHER.nickname, to: STUDENT.nickname, text});
      /** Whether the last message counts as read. */
      const hasRead = () => {
        const {conversation, createdAt} = backend.objects('Message').at(-1)!;
        return backend.objects('ReadMark').some(mark => mark.conversation === conversation && mark.until >= createdAt);
      };
      say('甲');
      await start();
      await signIn(testbed);
      await openMessages(testbed);
      await page.getByText('甲').click();
      await until(hasRead, 'the first message counts as read');
      // open the same chat again from the profile
      await said(testbed, '甲').waitFor();
      await page.getByLabel('头像').last().click();
      await openChat(page);
      await until(async () => (await page.getByPlaceholder('请输入消息').count()) === 2, 'the chat is open twice');
      await page.goBack();
      await button(page, '私信').last().waitFor();
      await page.goBack();
      await until(async () => (await page.getByPlaceholder('请输入消息').count()) === 1, 'the first chat shows');
      say('乙');
      await said(testbed, '乙').waitFor();
      await until(hasRead, 'the second message counts as read, too');
    },
  },
  {
    name: 'messages: the list of chats loads all its pages after the user has opened the notices',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const idOf = Object.fromEntries(backend.objects('_User').map(({nickname, objectId}) => [objectId, nickname]));
      const me = backend.objects('_User').find(({nickname}) => nickname === STUDENT.nickname)!.objectId;
      const names = backend
        .objects('_Conversation')
        .filter(({convType, m, lm}) => convType === 1 && lm && m.includes(me))
        .sort((one, next) => (one.lm < next.lm ? 1 : -1))
        .map(({m}) => idOf[m.find((id: string) => id !== me)]);
      assert.ok(names.length > 20, 'the list of chats has three pages');
      const goDownTo = async (name: string) => {
        await page.mouse.move(180, 300);
        await until(async () => {
          await page.mouse.wheel(0, 300);
          return page.getByText(name, {exact: true}).filter({visible: true}).count();
        }, `${name} shows`);
      };
      await start();
      await signIn(testbed);
      await openMessages(testbed);
      await goDownTo(names[15]);
      await openMessages(testbed, '通知');
      await openMessages(testbed);
      await goDownTo(names.at(-1)!);
    },
  },
];
