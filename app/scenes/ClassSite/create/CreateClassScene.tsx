import type {SceneProps} from '@/app/router/sceneTable';
import {CreateGroupContainer} from '@/packages/content/containers/CreateGroupContainer';
import {CreateClassForm} from './CreateClassForm';

const CreateClassScene = (props: SceneProps['CREATE_CLASSSITE']) => (
  <CreateGroupContainer component={CreateClassForm} {...props} />
);
export default CreateClassScene;
