import {hideSheet, showDialog, showSheet} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {setStore} from '@/app/services/currentStore';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {deleteFeed, destroyFeed, fetchFeedContent, fetchFeedUsage} from '@/packages/content/actions';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {feedDetailById} from '@/packages/content/model/feed/selectors';
import {feedMenuActions} from './feedMenuActions';

jest.mock('@/app/components/overlays/DialogManager');
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const COMMENT = {text: '好看', abstract: '好看', atUsers: [], parentType: 'feed' as const, rootType: 'feed' as const};

/** Presses 删除文章 for an article that had no comments, reviews or forwards when its page was loaded. */
async function remove(nickname: string, title: string) {
  jest.clearAllMocks();
  const {backend, store} = await startContent(nickname);
  setStore(store as any);
  const feedId = feedOf(title);
  for (const {objectId} of backend.db.find('Comment', {rootId: feedId})) backend.db.remove('Comment', objectId);
  backend.db.removeAll('Review', {parent: feedId});
  backend.db.removeAll('Status', {content: feedId});
  await store.dispatch(fetchFeedContent({feedId}));
  const actions = {deleteFeed, destroyFeed, fetchFeedUsage};
  const bound = Object.entries(actions).map(([name, action]) => [
    name,
    bindActionCreator(action as any, store.dispatch),
  ]);
  feedMenuActions.deleteArticle({...feedDetailById(store.getState(), feedId), feedId, ...Object.fromEntries(bound)});
  const answer = () => jest.mocked(showDialog).mock.lastCall![0]!.onConfirm!();
  return {
    backend,
    confirm: async () => void (await answer()),
    comment: () =>
      backend.db.create('Comment', {
        ...COMMENT,
        objectId: 'c',
        parentId: feedId,
        rootId: feedId,
        creator: idFromName('唐果'),
      }),
    left: () => [backend.db.get('Feed', feedId)?.active, backend.db.get('Comment', 'c')?.text],
  };
}

test('an administrator deletes only the text, since the author could publish a destroyed article again', async () => {
  const {confirm, comment, left} = await remove('站长老周', '外婆的秤');
  comment();
  await confirm();
  expect([left(), jest.mocked(showDialog).mock.calls.length]).toEqual([[2, '好看'], 1]);
});

test('comments written after the page was loaded survive the deletion of the article', async () => {
  const {confirm, comment, left} = await remove('林小满', '被窝里的灯');
  comment();
  await confirm();
  expect([left(), jest.mocked(showDialog).mock.calls.length]).toEqual([[1, '好看'], 2]);
  await confirm();
  expect(left()).toEqual([2, '好看']);
});

test.each(['wexaFetchFeedContentSimple', 'wexaDestroyFeed'])('a failed deletion shows a message: %s', async func => {
  const {backend, confirm, left} = await remove('林小满', '被窝里的灯');
  backend.control.answer({func, error: {code: 1, message: 'no'}, times: 1});
  await confirm();
  expect(jest.mocked(showToast).mock.calls).toEqual([[{text: '删除失败'}]]);
  await confirm();
  expect(left()).toEqual([undefined, undefined]);
});

test.each(['wexaFetchFeedContentSimple', 'wexaDestroyFeed'])(
  'an overlay covers the page during a deletion: %s',
  async func => {
    const {backend, confirm} = await remove('林小满', '被窝里的灯');
    const isCovered = () => jest.mocked(showSheet).mock.calls.length > jest.mocked(hideSheet).mock.calls.length;
    const answer = delayResponse(backend, {func});
    const ending = confirm();
    await settle();
    expect(isCovered()).toBe(true);
    await Promise.all([ending, answer()]);
    expect(isCovered()).toBe(false);
  },
);
