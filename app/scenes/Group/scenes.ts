import {type SceneEntry, scene} from '@/app/router/sceneTable';
import {GroupPeopleScenes, GroupSettingScenes} from './care/scenes';
import {ColumnScenes} from './column/scenes';
import {ContributeScenes} from './contribute/scenes';
import type {GroupSceneProps} from './groupPage';
import {TeacherScenes} from './teachers/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_DETAIL_VIEW: Partial<GroupSceneProps>;
    RECOMMEND_FORM: {
      feedId?: string;
      groupId?: string;
      group?: {subType?: string};
      /** Has the group's inboxes. */
      abstUser?: string;
      metadataId?: string;
      statusId?: string;
      /** "update" changes the message of an earlier recommendation. */
      operation?: 'update';
      recommendMsg?: string;
      contributionIntoRecommendation?: (params: any) => unknown;
      /** Hears the message, or nothing where others were faster; and which scene the form is, to close that one. */
      fetchRecommendsWhenPostSucceed?: (recommendMsg: string | undefined, sceneId: string) => void;
    };
  }
}

export const GroupScenes: SceneEntry[] = [
  scene('GROUP_DETAIL_VIEW', () => import('./GroupDetailScene')),
  ...ColumnScenes,
  ...ContributeScenes,
  ...GroupPeopleScenes,
  ...TeacherScenes,
  scene('RECOMMEND_FORM', () => import('./RecommendFormScene')),
  ...GroupSettingScenes,
];
