import type {RichTextInputProps} from './editorProps';
import {RichTextEditQuill} from './RichTextEditQuill';

/** Where an article is written. */
export const RichTextInput = (props: RichTextInputProps) => <RichTextEditQuill {...props} />;
