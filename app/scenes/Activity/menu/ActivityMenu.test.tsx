import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {fetchActivityInfo} from '@/packages/content/actions';
import {startContent} from '@/packages/content/actions/startContent.fixture';
import {activityInfoById} from '@/packages/content/model/group/selectors';
import {ActivityMenu} from './ActivityMenu';
import {ActivityMenus} from './ActivityMenus';

jest.mock('@/app/components/overlays/DialogManager');
jest.mock('@/app/router', () => ({
  ...jest.requireActual('@/app/router'),
  open: jest.fn(),
  useScene: () => ({isShowing: () => true}),
}));

const confirm = () => act(async () => void (await jest.mocked(showDialog).mock.lastCall![0]!.onConfirm!()));

test('comments written after the page was loaded survive the deletion of the activity', async () => {
  const remove = {all: jest.fn(async () => ({})), text: jest.fn(async () => ({}))};
  const props = {
    groupId: 'g',
    feedId: 'f',
    articleCount: 0,
    commentCount: 0,
    menus: [ActivityMenus.MenuDeleteActivity],
    fetchActivityInfo: async () => ({feedId: 'f', articleCount: 0, commentCount: 1}),
    deleteActivity: remove.all,
    deleteActivityRelatedFeed: remove.text,
    handleSubmitting: () => true,
    isShow: true,
    onClose() {},
    deleteCallback() {},
    onDeleted() {},
  };
  render(
    <Provider store={createAppStore() as any}>
      <ActivityMenu {...(props as any)} />
    </Provider>,
  );
  fireEvent.press(screen.getByText('删除活动'));
  await confirm();
  expect(showDialog).toHaveBeenCalledTimes(2);
  await confirm();
  expect(remove.all).not.toHaveBeenCalled();
  expect(remove.text).toHaveBeenCalledTimes(1);
});

test('editing begins with the text that was last published, even from another device', async () => {
  const {backend, store} = await startContent('叶知微');
  setStore(store as any);
  const groupId = groupOf('寄给春天的一封信');
  await store.dispatch(fetchActivityInfo({groupId}));
  const {relatedFeed} = activityInfoById(store.getState(), groupId);
  backend.db.update('Article', relatedFeed!.articleId!, {content: '那里发布的'});
  const props = {
    ...relatedFeed,
    feedId: relatedFeed!.id,
    groupId,
    menus: [ActivityMenus.MenuEditActivity],
    handleSubmitting: () => true,
    isShow: true,
    onClose() {},
    deleteCallback() {},
  };
  render(
    <Provider store={store as any}>
      <ActivityMenu {...(props as any)} />
    </Provider>,
  );
  fireEvent.press(screen.getByText('编辑活动'));
  await settle();
  expect(open).toHaveBeenCalledWith('PUBLISH_ARTICLE', expect.objectContaining({defaultContent: '那里发布的'}));
});
