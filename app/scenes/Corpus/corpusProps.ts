import type {GroupInfo} from '@/packages/content/model/group/selectors/groups';
import type {CorpusFields} from '@/packages/content/model/records/corpus';
import type {WeekItem} from './weeks';

export interface ClassRoles {
  isGroupOwner?: boolean;
  isGroupAdmin?: boolean;
  isSysAdmin?: boolean;
  activeUserId?: string;
}

/** A class. If it was loaded as part of a list, some fields are missing. */
export type ClassSite = Partial<GroupInfo>;

export interface CorpusDetailProps extends ClassRoles {
  /** "weeklyCorpus": a week of the class; "corpusTopic": a homework set. If missing, the page shows all homework. */
  corpusType?: 'weeklyCorpus' | 'corpusTopic';
  corpusId?: string;
  groupId?: string;
  /** The week, for "weeklyCorpus". */
  data?: WeekItem;
  /** The class, for "weeklyCorpus". */
  site?: ClassSite;
  corpus?: CorpusFields;
  title?: string;
}
