import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {useImperativeHandle as mockHandle, type Ref} from 'react';
import {RichTextEditQuill} from '@/app/components/Input/RichTextInput/RichTextEditQuill';
import {RichTextEditSimditor} from '@/app/components/Input/RichTextInput/RichTextEditSimditor';
import {hideDialog} from '@/app/components/overlays/DialogManager';
import {isOverlayShown as mockIsFilled} from '@/app/components/overlays/slots';
import type {WebViewHandle, WebViewProps} from '@/app/platform/WebView';
import {navigation} from '@/app/router/navigation';
import {PublishArticleView} from './PublishArticleView';

/**
 * What happened, in order: "no caret" when the editor was told to hide the keyboard ("late" if a dialog was already
 * open), "sheet" when a sheet opened.
 */
const mockSeen: string[] = [];
let mockPage: WebViewProps;
jest.mock('@/app/platform/WebView', () => ({
  WebView: (props: WebViewProps & {ref: Ref<WebViewHandle>}) => {
    mockPage = props;
    const call = (name: string, text = '') => {
      if (name === 'hideKeyboard' || text === 'HIDE_KEYBOARD')
        mockSeen.push(mockIsFilled('dialog') ? 'late' : 'no caret');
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
const hear = (message: string) => () => act(() => mockPage.onMessage?.(message, ''));
const press = (label: string) => () => fireEvent.press(screen.getByLabelText(label));
const pressPicture = () => {
  hear('CONTENT_GET_FOCUS')();
  press('插入图片')();
};

test.each<[string, typeof quill, () => void]>([
  ['the menu', quill, press('更多')],
  ['the menu of the old editor', simditor, press('更多')],
  ['the cover', quill, hear('OPEN_COVER_IMAGE_PICKER#')],
  ['the cover of the old editor', simditor, hear('COVER_OPEN_PICKER')],
  ['a picture', quill, hear('OPEN_CONTENT_IMAGE_PICKER#')],
  ['a picture of the old editor', simditor, pressPicture],
])('the editor loses focus, which hides the keyboard, before a sheet opens: %s', async (_name, editor, begin) => {
  await show(editor);
  begin();
  act(() => jest.advanceTimersByTime(600));
  expect(mockSeen).toEqual(['no caret', 'sheet']);
});

test.each([quill, simditor])(
  'the editor loses focus before the warning that another user is editing the article',
  async editor => {
    await show(editor, {operType: 'update', feedId: 'f1', getFeedLock: async () => ({u2: 1})});
    expect(mockSeen).toEqual(['no caret']);
    expect(mockIsFilled('dialog')).toBe(true);
  },
);

async function show(editor: typeof quill, given: object = {}) {
  mockSeen.length = 0;
  mockEditor = editor;
  const actions = {
    fetchUserDrafts: done,
    handleFeedLock: done,
    storedDraft: () => undefined,
    placesOf: () => [],
    versionOf: () => ({}),
    storeText: done,
  };
  render(<PublishArticleView {...({activeUserId: 'u1', ...actions, ...given} as any)} />);
  await act(async () => undefined);
}

beforeEach(() => {
  jest.useFakeTimers();
  hideDialog();
  jest.spyOn(navigation, 'dispatch').mockImplementation(() => void mockSeen.push('sheet'));
});
