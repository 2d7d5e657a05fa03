import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import {scene} from '@/app/router/sceneTable';
import type {Tag} from './tagTypes';

/** How a change of a published article ended, for whoever opened the page; without them the page tells it itself. */
interface Ended {
  successCallback?: (answer?: any) => void;
  failCallback?: () => void;
}

/** What the steps between the publish page and publishing hand on. */
interface Publishing {
  feedId?: string;
  operType?: string;
  source?: string;
  from?: string;
  tags?: string[];
  ctrbTags?: string[];
  handlePublish?: HandlePublish;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    TAG_MANAGER: Publishing & {
      /** Whose article it is: teachers have other tags. */
      creator?: string;
      privacy?: boolean;
      /** What the publish page had when it opened this one. */
      category?: string;
      handleChangeCategory?: (category?: string) => void;
    };
    SEARCH_TAG: {selectTags?: Tag[]; feedId?: string};
    SUBMISSION_MANAGER: Publishing &
      Ended & {
        /** What the article has already stays. */
        disableCancelCtrbTags?: boolean;
        /** Comes back from the search. */
        searchTag?: {type: string; data: Tag};
      };
    HOMEWORK_SUBMISSION_MANAGER: Publishing & {subCategory?: string};
    CHOOSE_CONTRIBUTE: {
      feedId: string;
      /** Whose columns; one's own without it. */
      userId?: string;
      /** The columns that the article is in. */
      postedGroups?: string[];
      /** A button that goes on to the article, in place of the arrow. */
      showRightBtn?: boolean;
    };
  }
}

export const ChooseContributeScenes = [scene('CHOOSE_CONTRIBUTE', () => import('./ChooseContributeScene'))];

export const SubmissionManagerScenes = [
  scene('SUBMISSION_MANAGER', () => import('./SubmissionManagerScene')),
  scene('HOMEWORK_SUBMISSION_MANAGER', () => import('./HomeworkSubmissionManagerScene')),
];

export const TagManagerScenes = [
  scene('TAG_MANAGER', () => import('./TagManagerScene')),
  scene('SEARCH_TAG', () => import('./SearchTagScene')),
  ...SubmissionManagerScenes,
];
