import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {createAppStore} from '@/app/store/createAppStore';
import {ActivityMenu} from './ActivityMenu';
import {ActivityMenus} from './ActivityMenus';

jest.mock('@/app/components/overlays/DialogManager');

const confirm = () => act(async () => void (await jest.mocked(showDialog).mock.lastCall![0]!.onConfirm!()));

test('what others wrote while the owner looked at his activity outlives its deletion', async () => {
  const remove = {all: jest.fn(async () => ({})), text: jest.fn(async () => ({}))};
  const props = {
    ...{groupId: 'g', feedId: 'f', articleCount: 0, commentCount: 0, menus: [ActivityMenus.MenuDeleteActivity]},
    fetchActivityInfo: async () => ({feedId: 'f', articleCount: 0, commentCount: 1}),
    deleteActivity: remove.all,
    deleteActivityRelatedFeed: remove.text,
    handleSubmitting: () => true,
    ...{isShow: true, onClose() {}, deleteCallback() {}, onDeleted() {}},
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
