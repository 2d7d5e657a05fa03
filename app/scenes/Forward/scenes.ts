import {scene} from '@/app/router/sceneTable';
import {ChooseAtScenes} from '../ChooseAt/scenes';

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
    FORWARD_EDIT: ForwardProps;
  }
}

export const ForwardScenes = [...ChooseAtScenes, scene('FORWARD_EDIT', () => import('./ForwardEditScene'))];
