import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {ColumnTagPage} from './ColumnTagPage';

/** Chooses plate and tags of a new column, and returns them to its form. */
export default function ColumnTagChooser(props: SceneProps['CREATE_GROUP_VIEW_TAGS']) {
  const {id: sceneId} = useScene();
  return <ColumnTagPage {...props} onDone={choice => popIfShowing(sceneId, {refresh: choice})} />;
}
