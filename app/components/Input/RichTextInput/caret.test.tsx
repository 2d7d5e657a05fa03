import {fireEvent, render, screen} from '@testing-library/react-native';
import type {ElementType} from 'react';
import {Commands} from 'react-native-webview/lib/RNCWebViewNativeComponent';
import {openActionSheet} from '@/app/components/menus/actionSheet';
import {navigation} from '@/app/router/navigation';
import {hideDialog, showDialog} from '../../overlays/DialogManager';
import {isFilled} from '../../overlays/slots';
import {RichTextEditQuill} from './RichTextEditQuill';
import {RichTextEditSimditor} from './RichTextEditSimditor';

jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({__esModule: true, default: {}}));

test.each([
  ['today’s', RichTextEditQuill, ['OPEN_CONTENT_IMAGE_PICKER#', 'OPEN_COVER_IMAGE_PICKER#']],
  ['the older', RichTextEditSimditor, ['COVER_OPEN_PICKER']],
])('%s editor gives up the caret before anything opens over it', (_which, Editor, requests) => {
  const steps: string[] = [];
  const done = () => steps.splice(0);
  jest.spyOn(Commands, 'injectJavaScript').mockImplementation((_view, script) => {
    if (script.includes('activeElement.blur()')) steps.push(isFilled('dialog') ? 'too late' : 'given up');
  });
  jest.spyOn(navigation, 'dispatch').mockImplementation(() => void steps.push('opened'));
  const {unmount} = render(<Editor />);
  const page = screen.UNSAFE_root.findByType('RNCWebView' as ElementType);
  for (const data of requests) {
    fireEvent(page, 'message', {nativeEvent: {data, url: 'about:blank'}});
    expect(done()).toEqual(['given up', 'opened']);
  }
  openActionSheet(['预览文章', '取消']);
  expect(done()).toEqual(['given up', 'opened']);
  showDialog({onConfirm: () => undefined});
  expect(done()).toEqual(['given up']);
  hideDialog();
  unmount();
  openActionSheet(['取消']);
  expect(done()).toEqual(['opened']);
});
