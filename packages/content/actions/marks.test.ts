/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {noticesOf} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {statusMetadataByStatusId} from '../model/feed/lookups';
import {corpusKey} from '../model/group/keys';
import {fetchUserSocialStatuses, updateSocialStatusMetadata} from '.';
import {startContent} from './startContent.fixture';

const groupId = groupOf('教室第三排');
const week = {corpusType: 'weekly', groupId, year: 2026, month: 3, week: 2};

let backend: Backend;
let store: TestStore;
let statusId: string;

/** Signs in, fetches an article of the column, and adds it to the unmarked articles of a week. */
async function open(nickname: string) {
  ({backend, store} = await startContent(nickname));
  statusId = backend.db.first('Status', {content: feedId('外婆的秤'), group: groupId, type: 'postGroupFeed'})!.objectId;
  await read();
  store.dispatch(action('ADD_GROUP_CORPUS_STATUS', {...week, statusIds: [statusId]}));
}

const read = () =>
  store.dispatch(
    fetchUserSocialStatuses({
      userId: backend.db.getOrThrow('Group', groupId).abstUser,
      inboxType: 'default',
      count: 50,
    }),
  );

const mark = (params: object) =>
  outcome(bindActionCreator(updateSocialStatusMetadata, store.dispatch), {...week, statusId, ...params});
const metadata = () => statusMetadataByStatusId(store.getState(), statusId);
const marked = (markup: number) =>
  store.getState().group.corpusSocialStatus.get(corpusKey(week, markup))?.includes(statusId) ?? false;

test('a group’s manager can score and mark its articles, and their authors are notified', async () => {
  await open('许多多');
  expect(await mark({score: 4, markup: 0, customMarkup: []})).toMatchObject({ok: true});
  expect([metadata()?.score, marked(0)]).toEqual([4, true]);
  expect(await mark({markup: 2, customMarkup: ['有画面感']})).toMatchObject({ok: true});
  const expected = {score: 4, markup: 2, customMarkup: ['有画面感']};
  expect([metadata()?.toJS(), marked(2)]).toEqual([expect.objectContaining(expected), true]);
  await read();
  expect(metadata()).toMatchObject(expected);
  const told = noticesOf(backend, idFromName('林小满')).filter(({conversation}) => conversation.groupId === groupId);
  expect(told.slice(-2).map(({content}) => content._lcattrs.notificationType)).toEqual([10, 11]);
});

test.each([
  ['顾北辰', undefined],
  ['许多多', {code: -1, message: '断网了'}],
])('a failed mark by %s changes nothing', async (nickname, error) => {
  await open(nickname);
  if (error) backend.control.answer({func: 'wexaUpdateSocialStatusMetadata', error});
  const before = metadata();
  expect(await mark({markup: 2})).toMatchObject({ok: false, error: {code: error?.code ?? 403}});
  expect([metadata(), marked(2)]).toEqual([before, false]);
});
