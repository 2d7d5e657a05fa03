import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {ColumnTagPage} from './ColumnTagPage';

/** For the form of a new column, which gets the choice back. */
export default function ColumnTagChooser(props: SceneProps['CREATE_GROUP_VIEW_TAGS']) {
  const {id: sceneId} = useScene();
  return <ColumnTagPage {...props} onDone={choice => popIfShowing(sceneId, {refresh: choice})} />;
}
