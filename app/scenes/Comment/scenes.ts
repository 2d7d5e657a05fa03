import type {CommentSheetOptions, CommentTarget, CommentType} from '@/app/cells/comments/comment';
import type {CommentParent, ParentInfo} from '@/app/components/comment/commentParent';
import type {NavBarProps} from '@/app/components/NavBar';
import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';

interface Parent {
  id: string;
  type: CommentParentType;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    COMMENT_LIST: {
      title?: string;
      /** The article, group or other object to which the comments belong. */
      parentInfo: Parent & {subType?: string; name?: string; parentInfo?: Parent};
      notifyPayload?: object;
      /** Shown until the parent is loaded. */
      commentCount?: number;
      /** The viewer is an admin of the group, and may delete all comments on its board. */
      isGroupAdmin?: boolean;
      placeholder?: string;
      from?: Attribution;
      containerStyle?: NavBarProps['containerStyle'];
    };
    COMMENT_DETAIL: {
      id: string;
      commentType?: CommentType;
      parentInfo?: ParentInfo;
      notifyPayload?: object;
      from?: Attribution;
      /** The author, shown until the comment is loaded. */
      creator?: object;
      avatar?: string;
      nickname?: string;
    };
    COMMENT_OPERATION: CommentSheetOptions & {
      /** The page that opens the menu. */
      from?: string;
      selectedItem?: CommentTarget;
      onOpenComment?: (parent: CommentParent) => void;
    };
  }
}

export const CommentScenes = [
  scene('COMMENT_LIST', () => import('./CommentListScene')),
  scene('COMMENT_DETAIL', () => import('./CommentDetailScene')),
  scene('COMMENT_OPERATION', () => import('./CommentOperationScene')),
];
