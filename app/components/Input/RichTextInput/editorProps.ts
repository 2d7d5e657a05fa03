import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import type {PublishEditor, PublishValue} from './publishEditor';

export interface RichTextInputProps {
  /** Read once, when the page is ready. The content comes from `formatHtml`. */
  initialValue?: {cover?: {url?: string}; title?: string; content?: string; wordCount?: number};
  /** Called after each change, with what has changed; the whole stands in the editor's `publishValue`. */
  editCallback?: (text: string) => void;
  /** A picture is being picked for this place; without one that has ended. */
  pickCallback?: (place?: PicturePlace) => void;
  /** Gets the editor when it is there, and nothing when it has gone. */
  refCallback?: (editor?: PublishEditor) => void;
}

export const emptyValue = (): PublishValue => ({
  cover: {localPath: '', url: ''},
  title: '',
  content: '',
  wordCount: 0,
});

export const isWeb = (address?: string): address is string => Boolean(address?.startsWith('http'));

/** The type of a message ends at its first "#"; one without a type says nothing. */
export function readMessage(message: string) {
  const end = message.indexOf('#');
  return end > 0 ? {type: message.slice(0, end), payload: message.slice(end + 1)} : undefined;
}
