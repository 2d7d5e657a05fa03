import type {Unread} from './shapes';

/** What those who run a group say of an article there. */
export interface MarkFunctions {
  /** Changes only what is given. */
  wexaUpdateSocialStatusMetadata: {
    params: {
      statusId: string;
      score?: number;
      markup?: number;
      customMarkup?: string[];
      // The list in which it is marked.
      groupId?: string;
      corpusType?: string;
      corpusId?: string;
      year?: number;
      month?: number;
      week?: number;
    };
    answer: Unread;
  };
}
