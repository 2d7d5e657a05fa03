import type {GroupInfo} from '@/packages/content/model/group/selectors/groups';
import type {CorpusFields} from '@/packages/content/model/records/corpus';
import type {WeekItem} from './weeks';

/** What the viewer may do in the class. */
export interface ClassRoles {
  isGroupOwner?: boolean;
  isGroupAdmin?: boolean;
  isSysAdmin?: boolean;
  activeUserId?: string;
}

/** A class, or what a list knows of it. */
export type ClassSite = Partial<GroupInfo>;

export interface CorpusDetailProps extends ClassRoles {
  /** A week of the class, or a set; else all its homework. */
  corpusType?: 'weeklyCorpus' | 'corpusTopic';
  corpusId?: string;
  groupId?: string;
  /** The week. */
  data?: WeekItem;
  /** The class of the week. */
  site?: ClassSite;
  corpus?: CorpusFields;
  title?: string;
}
