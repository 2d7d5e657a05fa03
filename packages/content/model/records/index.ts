import {Comment, CommentState} from './comment';
import {Corpus, CorpusState} from './corpus';
import feedRecords from './feed';
import groupRecords from './group';
import {SysBroad, SysBroadState} from './sysBroad';
import {Timeline, TimelineState} from './timeline';

export {Comment, CommentState} from './comment';
export * from './corpus';
export * from './feed';
export * from './group';
export {SysBroad, SysBroadState} from './sysBroad';
export {Timeline, TimelineRecord, TimelineState, TimelineStateRecord} from './timeline';

/** The main record classes of this package. A list, not a map. */
export const recordMap = [
  ...feedRecords,
  ...groupRecords,
  Comment,
  CommentState,
  Corpus,
  CorpusState,
  SysBroad,
  SysBroadState,
  Timeline,
  TimelineState,
];
