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

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CHOOSE_AT_VIEW: Choosing & {
      /** Whom the text names already. */
      idList?: readonly string[];
    };
    USER_SEARCH: Choosing;
  }
}

export const ChooseAtScenes = [
  scene('CHOOSE_AT_VIEW', () => import('./ChooseAtScene')),
  scene('USER_SEARCH', () => import('./UserSearchScene')),
];
