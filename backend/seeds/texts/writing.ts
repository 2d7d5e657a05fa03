import type {Motif} from '../../drawings/motifs';

/**
 * An article of the sample data. Each line of `text` is a paragraph. A line with only `![name]` is a drawn picture, and
 * `[words](target)` links to the article with that title or to a web address.
 */
export interface Writing {
  /** Identifies the article within the sample data if others have the same title. */
  name?: string;
  title: string;
  /** The author's nickname. */
  by: string;
  text: string;
  tags: string[];
  /** Names of the columns and activities that show the article. */
  groups?: string[];
  cover?: false;
  /** The subject of the cover, if the words would suggest another one. */
  motif?: Motif;
  /** Missing for a public article that the author has written himself. */
  kind?: 'anonymous' | 'private' | 'reprint' | 'notice' | 'removed' | 'emptied' | 'sentence';
}
