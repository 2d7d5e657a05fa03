import {osName, osVersion} from '@/app/platform/os';
import {useLoaded} from '@/packages/common/useLoaded';
import {LoadFailedView} from '../../lists/EmptyView';
import {LoadingView} from '../../lists/LoadingView';
import type {RichTextInputProps} from './editorProps';
import {RichTextEditQuill} from './RichTextEditQuill';

const FIRST_WITH_QUILL = {android: 21, ios: 10};

/** Systems before these get the editor that is spoken with in texts. */
const isOldSystem = Number.parseInt(osVersion, 10) < FIRST_WITH_QUILL[osName];

const loadOldEditor = () => import('./RichTextEditSimditor').then(({RichTextEditSimditor}) => RichTextEditSimditor);

/** Where an article is written. */
export const RichTextInput = (props: RichTextInputProps) =>
  isOldSystem ? <OldEditor {...props} /> : <RichTextEditQuill {...props} />;

function OldEditor(props: RichTextInputProps) {
  const {value: Editor, retry} = useLoaded(loadOldEditor);
  if (Editor) return <Editor {...props} />;
  return retry ? <LoadFailedView reload={retry} /> : <LoadingView />;
}
