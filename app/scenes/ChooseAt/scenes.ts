import {scene} from '@/app/router/sceneTable';

/** A user who can be mentioned in a text. */
export interface ChosenUser {
  id?: string;
  nickname?: string;
}

interface Choosing {
  /** Called without a user if none was selected, so that the caller can focus its text field again. */
  chooseAtCallback(user?: ChosenUser): void;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CHOOSE_AT_VIEW: Choosing & {
      /** The users whom the text already mentions. */
      idList?: readonly string[];
    };
    USER_SEARCH: Choosing;
  }
}

export const ChooseAtScenes = [
  scene('CHOOSE_AT_VIEW', () => import('./ChooseAtScene')),
  scene('USER_SEARCH', () => import('./UserSearchScene')),
];
