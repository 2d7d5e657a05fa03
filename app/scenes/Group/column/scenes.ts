import {scene} from '@/app/router/sceneTable';
import type {BoundActions} from '@/packages/common/Container';
import type {ColumnPlate} from '@/packages/common/contract/app';
import type {updateGroup} from '@/packages/content/actions/groupMaking';
import type {TagChoice} from './tags/columnTags';

interface ChoosingTags extends Partial<TagChoice> {
  /** The plates to choose from, each with its tags. */
  tags: readonly ColumnPlate[];
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** The tag page returns the chosen plate and tags in these props. All other props are ignored. */
    CREATE_GROUP_VIEW: Partial<TagChoice> & {[given: string]: unknown};
    CREATE_GROUP_VIEW_TAGS: ChoosingTags;
    GROUP_EDIT_COLUMN_TAGS: ChoosingTags & {groupId: string} & BoundActions<{updateGroup: typeof updateGroup}>;
  }
}

export const ColumnScenes = [
  scene('CREATE_GROUP_VIEW', () => import('./CreateColumnScene')),
  scene('CREATE_GROUP_VIEW_TAGS', () => import('./tags/ColumnTagChooser')),
  scene('GROUP_EDIT_COLUMN_TAGS', () => import('./tags/ColumnTagManager')),
];
