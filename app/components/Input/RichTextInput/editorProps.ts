import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import type {PublishEditor, PublishValue} from './publishEditor';

export interface RichTextInputProps {
  /** Read once, when the web page has loaded. `content` comes from `formatHtml`. */
  initialValue?: {cover?: {url?: string}; title?: string; content?: string; wordCount?: number};
  /** Called after each change. Read the new value from the editor's `publishValue`: `text` may be only a part of it. */
  editCallback?: (text: string) => void;
  /** Called when the picker for a picture opens, with "cover" or "text", and without an argument when it closes. */
  pickCallback?: (place?: PicturePlace) => void;
  /** Called with the editor when it is mounted, and without an argument when it is unmounted. */
  refCallback?: (editor?: PublishEditor) => void;
}

export const emptyValue = (): PublishValue => ({
  cover: {localPath: '', url: ''},
  title: '',
  content: '',
  wordCount: 0,
});

export const isWebAddress = (address?: string): address is string => Boolean(address?.startsWith('http'));

/** Parses "TYPE#payload"; other messages give undefined. */
export function readMessage(message: string) {
  const end = message.indexOf('#');
  return end > 0 ? {type: message.slice(0, end), payload: message.slice(end + 1)} : undefined;
}
