import type {SceneProps} from '@/app/router/sceneTable';
import {hideActivityGuide, setHideActivityGuide} from '@/app/services/guide/guideActions';
import type {Bound} from '@/packages/common/Container';
import {fetchCommentsByParent, like, unlike} from '@/packages/content/actions';
import type {ActivityGiven} from '@/packages/content/containers/ActivityContainer';
import type {ActivityView} from '@/packages/content/model/group/selectors/activities';

export const injectedActions = {
  hideActivityGuide,
  setHideActivityGuide,
  fetchCommentsByParent,
  like,
  unlike,
};

/** What the opener gave, the stored activity, the viewer's rights and the actions. */
export type ActivityDetailProps = SceneProps['ACTIVITY_PRACTICE_DETAILS'] &
  ActivityGiven &
  Bound<typeof injectedActions>;

export type {ActivityView};
