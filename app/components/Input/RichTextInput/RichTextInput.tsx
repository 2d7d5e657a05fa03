import {osName, osVersion} from '@/app/platform/os';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {LoadFailedView} from '../../lists/EmptyView';
import {LoadingView} from '../../lists/LoadingView';
import type {RichTextInputProps} from './editorProps';
import {RichTextEditQuill} from './RichTextEditQuill';

const FIRST_WITH_QUILL = {android: 21, ios: 10};

/** Before Android 5 (API level 21) and iOS 10 the app uses the old editor. */
const isOldSystem = Number.parseInt(osVersion, 10) < FIRST_WITH_QUILL[osName];

const loadOldEditor = () => import('./RichTextEditSimditor').then(({RichTextEditSimditor}) => RichTextEditSimditor);

/** The editor for articles: cover, title and text. */
export const RichTextInput = (props: RichTextInputProps) =>
  isOldSystem ? <OldEditor {...props} /> : <RichTextEditQuill {...props} />;

function OldEditor(props: RichTextInputProps) {
  const {value: Editor, retry} = useLazyModule(loadOldEditor);
  if (Editor) return <Editor {...props} />;
  return retry ? <LoadFailedView reload={retry} /> : <LoadingView />;
}
