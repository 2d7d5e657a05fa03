import type {SceneProps} from '@/app/router/sceneTable';
import {hideActivityGuide, setHideActivityGuide} from '@/app/services/guide/guideActions';
import type {BoundActions} from '@/packages/common/Container';
import {fetchCommentsByParent, like, unlike} from '@/packages/content/actions';
import type {ActivityProvidedProps} from '@/packages/content/containers/ActivityContainer';
import type {ActivityDetail} from '@/packages/content/model/group/selectors/activities';

export const injectedActions = {
  hideActivityGuide,
  setHideActivityGuide,
  fetchCommentsByParent,
  like,
  unlike,
};

export type ActivityDetailProps = SceneProps['ACTIVITY_PRACTICE_DETAILS'] &
  ActivityProvidedProps &
  BoundActions<typeof injectedActions>;

export type {ActivityDetail};
