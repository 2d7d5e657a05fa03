import type {NavBarProps} from '@/app/components/NavBar';
import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {ClassRoles, ClassSite, CorpusDetailProps} from './corpusProps';
import type {HandInAction} from './homework/handIn';

/** Props that the class page passes to the homework pages. Not every page uses all of them. */
interface OfClass extends ClassRoles {
  groupId: string;
  group?: ClassSite;
  site?: ClassSite;
  from?: Attribution | string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    WEEKLY_CORPUS: ClassRoles & {groupId: string; site?: ClassSite};
    ADD_CORPUS_VIEW: {
      groupId: string;
      navBarConfig: NavBarProps;
      toast: {success: string; failed: string};
      /** The placeholders of the fields. */
      inputPayload: {title: string; content: string};
    };
    PUBLISH_ART_BY_USER: {
      /** If missing, the page is about the homework set `corpusId`. */
      corpusType?: 'weeklyCorpus';
      groupId?: string;
      year?: number;
      month?: number;
      week?: number;
      corpusId?: string;
      isAdmin?: boolean;
      activeUserId?: string;
      from?: Attribution;
    };
    CORPUS_DETAIL_VIEW: CorpusDetailProps & {from?: string};
    MY_CLASS_HOMEWORK_VIEW: {
      groupId: string;
      group?: ClassSite;
      activeUserId?: string;
      /** The user's name in the class. */
      penName?: string;
      /** Opens the menu for handing in homework. */
      handleSubmitWork?: () => void;
    };
    CLASS_WORK_REVIEW_VIEW: OfClass;
    ASSIGNMENT_VIEW: OfClass & {
      handleAddCorpus?: () => void;
    };
    SUBMIT_HOMEWORK_VIEW: OfClass & {
      title?: string;
      /** The text of the button that opens the search. */
      searchPayload?: string;
      navBarConfig?: NavBarProps;
    };
    CHOOSE_CORPUS_VIEW: {
      groupId: string;
      group?: ClassSite;
      /** The article that was handed in. */
      feedId: string;
      /** Adds the article to one homework set. */
      handleContributeToCorpus?: HandInAction;
      submitHomeworkToClassSite?: unknown;
      from?: Attribution;
    };
  }
}

export const CorpusScenes = [
  scene('WEEKLY_CORPUS', () => import('./weekly/ClassWeeklyCorpusLoader')),
  scene('ADD_CORPUS_VIEW', () => import('./sets/AddCorpusWrapper')),
  scene('PUBLISH_ART_BY_USER', () => import('./publishers/PublishArtByUserWrapper')),
  scene('CORPUS_DETAIL_VIEW', () => import('./detail/CorpusDetailContainer')),
  scene('MY_CLASS_HOMEWORK_VIEW', () => import('./homework/MyClassHomeworkView')),
  scene('CLASS_WORK_REVIEW_VIEW', () => import('./homework/ClassWorkReviewWrapper')),
  scene('ASSIGNMENT_VIEW', () => import('./homework/AssignmentView')),
  scene('SUBMIT_HOMEWORK_VIEW', () => import('./homework/SubmitHomeworkView')),
  scene('CHOOSE_CORPUS_VIEW', () => import('./homework/ChooseCorpusView')),
];
