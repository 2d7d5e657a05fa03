import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {useImperativeHandle as mockHandle, type Ref} from 'react';
import {RichTextEditQuill} from '@/app/components/Input/RichTextInput/RichTextEditQuill';
import {RichTextEditSimditor} from '@/app/components/Input/RichTextInput/RichTextEditSimditor';
import {hideDialog} from '@/app/components/overlays/DialogManager';
import {isOverlayShown as mockIsOverlayShown} from '@/app/components/overlays/overlayStore';
import type {WebViewHandle, WebViewProps} from '@/app/platform/WebView';
import {navigation} from '@/app/router/navigation';
import {PublishArticleView} from './PublishArticleView';

/** The observed events, in order. The keyboard must be hidden before a dialog or sheet opens. */
const mockEvents: string[] = [];
let mockPage: WebViewProps;
jest.mock('@/app/platform/WebView', () => ({
  WebView: (props: WebViewProps & {ref: Ref<WebViewHandle>}) => {
    mockPage = props;
    const call = (name: string, text = '') => {
      if (name === 'hideKeyboard' || text === 'HIDE_KEYBOARD')
        mockEvents.push(mockIsOverlayShown('dialog') ? 'keyboard hidden too late' : 'keyboard hidden');
    };
    mockHandle(props.ref, () => ({call, post: jest.fn(), reload: jest.fn()}));
    return null;
  },
}));

let mockEditor: typeof RichTextEditQuill;
jest.mock('@/app/components/Input/RichTextInput/RichTextInput', () => ({
  RichTextInput: (props: Parameters<typeof RichTextEditQuill>[0]) => mockEditor(props),
}));
jest.mock('@/app/platform/network', () => ({watchConnection: () => () => undefined}));

const done = async () => undefined;
const quill = RichTextEditQuill;
const simditor = RichTextEditSimditor;
const receive = (message: string) => () => act(() => mockPage.onMessage?.(message, ''));
const press = (label: string) => () => fireEvent.press(screen.getByLabelText(label));
const pressPicture = () => {
  receive('CONTENT_GET_FOCUS')();
  press('插入图片')();
};

test.each<[string, typeof quill, () => void]>([
  ['the menu', quill, press('更多')],
  ['the menu of the old editor', simditor, press('更多')],
  ['the cover', quill, receive('OPEN_COVER_IMAGE_PICKER#')],
  ['the cover of the old editor', simditor, receive('COVER_OPEN_PICKER')],
  ['a picture', quill, receive('OPEN_CONTENT_IMAGE_PICKER#')],
  ['a picture of the old editor', simditor, pressPicture],
])('the editor loses focus, which hides the keyboard, before a sheet opens: %s', async (_name, editor, begin) => {
  await show(editor);
  begin();
  act(() => jest.advanceTimersByTime(600));
  expect(mockEvents).toEqual(['keyboard hidden', 'sheet opened']);
});

test.each([quill, simditor])(
  'the editor loses focus before the warning that another user is editing the article',
  async editor => {
    await show(editor, {operType: 'update', feedId: 'f1', getFeedLock: async () => ({u2: 1})});
    expect(mockEvents).toEqual(['keyboard hidden']);
    expect(mockIsOverlayShown('dialog')).toBe(true);
  },
);

async function show(editor: typeof quill, given: object = {}) {
  mockEvents.length = 0;
  mockEditor = editor;
  const actions = {
    fetchUserDrafts: done,
    handleFeedLock: done,
    storedDraft: () => undefined,
    ctrbTagsOf: () => [],
    versionOf: () => ({}),
    storeText: done,
  };
  render(<PublishArticleView {...({activeUserId: 'u1', ...actions, ...given} as any)} />);
  await act(async () => undefined);
}

beforeEach(() => {
  jest.useFakeTimers();
  hideDialog();
  jest.spyOn(navigation, 'dispatch').mockImplementation(() => void mockEvents.push('sheet opened'));
});
