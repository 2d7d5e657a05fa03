import {scene} from '@/app/router/sceneTable';

/** Somebody whom a text can name. */
export interface ChosenUser {
  id?: string;
  nickname?: string;
}

interface Choosing {
  /** Without a user when nobody was chosen: the caller gives its text field the focus again. */
  chooseAtCallback(user?: ChosenUser): void;
}

/** An article that goes into the reader's own timeline. */
export interface ForwardProps {
  /** The entry that he forwards, when he found the article there. */
  status?: {id?: string};
  feed: {id?: string; title?: string; cover?: string; repostCount?: number; anonymousFlag?: boolean};
  feedCreator?: {id?: string; nickname?: string};
  /** An activity that it is forwarded from. */
  groupId?: string;
  repostType?: 'activity';
  forwardCallback?: (isComment: boolean) => void;
  analyticeFrom?: 'feedDetail';
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CHOOSE_AT_VIEW: Choosing & {
      /** Whom the text names already. */
      idList?: readonly string[];
    };
    FORWARD_EDIT: ForwardProps;
    USER_SEARCH: Choosing;
  }
}

export const ForwardScenes = [
  scene('CHOOSE_AT_VIEW', () => import('../ChooseAt/ChooseAtScene')),
  scene('FORWARD_EDIT', () => import('./ForwardEditScene')),
  scene('USER_SEARCH', () => import('../ChooseAt/UserSearchScene')),
];
