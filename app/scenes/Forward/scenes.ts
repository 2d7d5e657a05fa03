import {scene} from '@/app/router/sceneTable';
import {ChooseAtScenes} from '../ChooseAt/scenes';

export interface ForwardProps {
  /** The timeline entry from which the article is forwarded. Unused. */
  status?: {id?: string};
  feed: {id?: string; title?: string; cover?: string; repostCount?: number; anonymousFlag?: boolean};
  feedCreator?: {id?: string; nickname?: string};
  /** The activity whose announcement is forwarded. */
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
