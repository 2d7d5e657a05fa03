import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import {scene} from '@/app/router/sceneTable';
import type {Tag} from './tagTypes';

/** Callbacks after a change of a published article. If they are missing, the page shows a toast. */
interface ChangeCallbacks {
  successCallback?: (answer?: any) => void;
  failCallback?: () => void;
}

/** Props that the publishing steps pass on to each other. */
interface PublishingStepProps {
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
    TAG_MANAGER: PublishingStepProps & {
      /** The id of the article's author: a teacher's article has other tags to choose from. */
      creator?: string;
      privacy?: boolean;
      /** The publish page's category, restored when the user goes back. */
      category?: string;
      handleChangeCategory?: (category?: string) => void;
    };
    SEARCH_TAG: {selectTags?: Tag[]; feedId?: string};
    SUBMISSION_MANAGER: PublishingStepProps &
      ChangeCallbacks & {
        /** Groups that the article is already in can't be deselected. */
        disableCancelCtrbTags?: boolean;
        /** The group that was chosen on the search page. */
        searchTag?: {type: string; data: Tag};
      };
    HOMEWORK_SUBMISSION_MANAGER: PublishingStepProps & {subCategory?: string};
    CHOOSE_CONTRIBUTE: {
      feedId: string;
      /** The owner of the columns; by default the current user. */
      userId?: string;
      /** The columns that the article is in. */
      postedGroups?: string[];
      /** Replaces the back arrow with a button that opens the article. */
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
