import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import {activeUserId} from '@/packages/user/selectors/session';
import ApplyCertificationScene from './ApplyCertificationScene';

jest.mock('@/app/router', () => ({
  ...jest.requireActual('@/app/router'),
  popIfShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

jest.mock('@/app/services/upload', () => ({uploadFile: async () => ({savedPos: 'https://files.invalid/new.jpg'})}));

let mockPick: (image: object) => void;
jest.mock('@/app/components/pictures/ImageSheet', () => ({
  ImageSheet({callback}: {callback: typeof mockPick}) {
    mockPick = callback;
    return null;
  },
}));

const mockBackHandlers: (() => boolean)[] = [];
jest.mock('@/app/platform/backButton', () => ({
  onBackButton(handle: () => boolean) {
    mockBackHandlers.push(handle);
    return () => void mockBackHandlers.splice(mockBackHandlers.indexOf(handle), 1);
  },
}));

const pictures = Array.from({length: 9}, (_, index) => `https://files.invalid/${index}.jpg`);
const NEW_PICTURE = 'https://files.invalid/new.jpg';
const pickPicture = () => act(() => mockPick({path: 'file:///new.jpg', mime: 'image/jpeg'}));

/** Shows the page of a user whose last application has these pictures. It loads when `release` is called. */
async function showPage(imageList: string[]) {
  const backend = await createTestBackend();
  const store: any = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13900000012', password: PASSWORD}));
  const userId = activeUserId(store.getState())!;
  const application = () => backend.db.first('TeacherIdentify', {userId})!;
  backend.db.update('TeacherIdentify', application().objectId, {imageList});
  const release = delayResponse(backend, {func: 'wexaFetchTeacherIdentifyInfo'});
  render(
    <Provider store={store}>
      <ApplyCertificationScene userId={userId} />
    </Provider>,
  );
  return {application, release};
}

test.each([
  ['the pictures of the last one', pictures.slice(0, 2), false, pictures.slice(0, 2)],
  ['the pictures of the last one and a new one', pictures.slice(0, 2), true, [...pictures.slice(0, 2), NEW_PICTURE]],
  [
    'a new picture in place of the oldest if the last one had nine',
    pictures,
    true,
    [...pictures.slice(1), NEW_PICTURE],
  ],
])(
  'an application that is submitted before the last one has loaded contains %s',
  async (_, imageList, isPictureAdded, expected) => {
    const {application, release} = await showPage(imageList);
    fireEvent.changeText(screen.getByPlaceholderText('请输入申请说明'), '教师编号 5521');
    if (isPictureAdded) pickPicture();
    fireEvent.press(screen.getByText('提交'));
    await settle();
    // the system's back button can't close the page until the application has been sent
    expect(mockBackHandlers.findLast(handle => handle())).toBeDefined();
    await release();
    await settle();
    expect(application()).toMatchObject({desc: '教师编号 5521', imageList: expected});
  },
);

test('a picture replaces the oldest of nine if they have loaded while the user chose it', async () => {
  const {application, release} = await showPage(pictures);
  await release();
  pickPicture();
  fireEvent.press(screen.getByText('提交'));
  await settle();
  expect(application().imageList).toEqual([...pictures.slice(1), NEW_PICTURE]);
});
