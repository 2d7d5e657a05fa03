import type {Motif} from '../../drawings/motifs';

/**
 * An article of a situation. Each line of `text` is a paragraph; `![name]` alone in a line is a drawn picture, and
 * `[words](target)` a link to the article with that title or to a web address.
 */
export interface Writing {
  /** What it is known by here, where others have the same title. */
  name?: string;
  title: string;
  /** The author's nickname. */
  by: string;
  text: string;
  tags: string[];
  /** Names of columns and activities that hold it. */
  groups?: string[];
  cover?: false;
  /** What its cover shows, where its words would name something else. */
  motif?: Motif;
  /** Anything but a public article of one's own. */
  kind?: 'anonymous' | 'private' | 'reprint' | 'notice' | 'removed' | 'emptied' | 'sentence';
}
