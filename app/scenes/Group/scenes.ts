import {type SceneEntry, scene} from '@/app/router/sceneTable';
import {ColumnScenes} from './column/scenes';
import {ContributeScenes} from './contribute/scenes';
import type {GroupSceneProps} from './groupPage';
import {GroupPeopleScenes, GroupSettingScenes} from './settings/scenes';
import {TeacherScenes} from './teachers/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_DETAIL_VIEW: Partial<GroupSceneProps>;
    RECOMMEND_FORM: {
      feedId?: string;
      groupId?: string;
      group?: {subType?: string};
      /** The group's own account. */
      abstUser?: string;
      metadataId?: string;
      statusId?: string;
      /** "update" changes the message of an earlier recommendation. */
      operation?: 'update';
      recommendMsg?: string;
      contributionIntoRecommendation?: (params: any) => unknown;
      /**
       * Called after success with the message, or with undefined if the article was recommended before. Must close the
       * form, which is the scene `sceneId`.
       */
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
