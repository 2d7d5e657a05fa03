import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {launchCameraAsync, launchImageLibraryAsync, requestCameraPermissionsAsync} from 'expo-image-picker';
import {open} from '@/app/router';
import {ImagePickerField, ImageTypes} from './ImagePickerField';
import {ImageSheet} from './ImageSheet';

jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('expo-image-picker', () => ({
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
  requestCameraPermissionsAsync: jest.fn(async () => ({granted: false})),
}));

/** The steps with which the mock has changed a picture. The result always has the same size. */
const mockSteps: unknown[] = [];
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: {JPEG: 'jpeg', PNG: 'png'},
  ImageManipulator: {
    manipulate: () => ({
      crop(part: object) {
        mockSteps.push(part);
        return this;
      },
      resize: (size: object) => mockSteps.push(size),
      renderAsync: async () => ({saveAsync: async () => ({uri: 'file:///cropped.jpeg', width: 750, height: 750})}),
    }),
  },
}));

const album = launchImageLibraryAsync as jest.Mock;
const photo = {uri: 'file:///photo.jpg', mimeType: 'image/jpeg', type: 'image', width: 3000, height: 1500};

/** Presses an entry of the action sheet that was opened last. */
const choose = (label: string) =>
  act(async () => {
    const {operations} = (open as jest.Mock).mock.lastCall[1];
    await operations.find(({text}: {text: string}) => text === label).event();
  });

beforeEach(() => {
  jest.clearAllMocks();
  mockSteps.length = 0;
  album.mockResolvedValue({canceled: false, assets: [photo]});
});

test('a picked picture is cropped, shown and passed to the form; after deleting it the form gets an empty object', async () => {
  const onChange = jest.fn();
  const callback = jest.fn();
  render(<ImagePickerField inputType={ImageTypes.PUBLISH_COVER} input={{onChange}} callback={callback} />);
  fireEvent.press(screen.getByText('添加封面图'));
  await choose('从相册选取');
  const picked = {path: 'file:///cropped.jpeg', mime: 'image/jpeg', width: 750, height: 750};
  expect(mockSteps).toEqual([
    {width: 1500, height: 1500, originX: 750, originY: 0},
    {width: 750, height: 750},
  ]);
  expect(callback.mock.calls).toEqual([[picked]]);
  fireEvent.press(screen.getByLabelText('删除封面图'));
  expect(onChange.mock.calls).toEqual([[{}], [picked], [{}]]);
  expect(screen.getByText('添加封面图')).toBeTruthy();
});

test('a picture from the owner replaces the current one only if its path is new', () => {
  const onChange = jest.fn();
  const field = (path?: string) => (
    <ImagePickerField inputType={ImageTypes.CHANGE_AVATAR} input={{onChange}} image={path ? {path} : undefined} />
  );
  const {rerender} = render(field());
  for (const path of ['https://a.org/1.png', 'https://a.org/1.png', undefined, 'https://a.org/2.png']) {
    rerender(field(path));
  }
  expect(onChange.mock.calls.flat()).toEqual([{}, {path: 'https://a.org/1.png'}, {path: 'https://a.org/2.png'}]);
});

test('a profile’s cover without a picture shows nothing', () => {
  expect(render(<ImagePickerField inputType={ImageTypes.PERSONCONTER_COVER} />).toJSON()).toBeNull();
});

test('only the string "false" leaves a picture uncropped', async () => {
  const callback = jest.fn();
  const sheet: {current: any} = {current: null};
  const {rerender} = render(<ImageSheet ref={sheet} callback={callback} isCrop="false" />);
  sheet.current.actionSheet.show();
  await choose('从相册选取');
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({path: photo.uri, width: 3000}));
  rerender(<ImageSheet ref={sheet} callback={callback} isCrop="no" />);
  sheet.current.actionSheet.show();
  await choose('从相册选取');
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({path: 'file:///cropped.jpeg'}));
  expect(album.mock.calls.map(([{allowsEditing}]) => allowsEditing)).toEqual([false, true]);
});

test('a photo in a format that other devices can’t show becomes a JPEG of the same size', async () => {
  const callback = jest.fn();
  const sheet: {current: any} = {current: null};
  render(<ImageSheet ref={sheet} callback={callback} isCrop="false" />);
  sheet.current.actionSheet.show();
  album.mockResolvedValue({canceled: false, assets: [{...photo, uri: 'file:///photo.heic', mimeType: 'image/heic'}]});
  await choose('从相册选取');
  expect(callback).toHaveBeenLastCalledWith(
    expect.objectContaining({path: 'file:///cropped.jpeg', mime: 'image/jpeg'}),
  );
  expect(mockSteps).toEqual([]);
});

test('the callback isn’t called if the user cancels, the pick fails or the camera isn’t allowed', async () => {
  const callback = jest.fn();
  const sheet: {current: any} = {current: null};
  jest.spyOn(console, 'warn').mockImplementation();
  render(<ImageSheet ref={sheet} callback={callback} />);
  sheet.current.actionSheet.show();
  album.mockResolvedValueOnce({canceled: true, assets: null}).mockRejectedValueOnce(new Error('unreadable'));
  for (const label of ['从相册选取', '从相册选取', '拍照']) await choose(label);
  expect(requestCameraPermissionsAsync).toHaveBeenCalled();
  expect(launchCameraAsync).not.toHaveBeenCalled();
  expect(callback).not.toHaveBeenCalled();
});
