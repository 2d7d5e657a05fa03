import type {EmptyResponse} from './shapes';

/** The marks that a group's managers give to its articles. */
export interface MarkFunctions {
  /** Changes only the given fields. */
  wexaUpdateSocialStatusMetadata: {
    params: {
      statusId: string;
      score?: number;
      markup?: number;
      customMarkup?: string[];
      // The following fields identify the list in which the manager marked the article.
      groupId?: string;
      corpusType?: string;
      corpusId?: string;
      year?: number;
      month?: number;
      week?: number;
    };
    answer: EmptyResponse;
  };
}
