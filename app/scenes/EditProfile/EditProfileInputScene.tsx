import type {SceneProps} from '@/app/router';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {EditForm} from './EditForm';

const EditProfileInputScene = (props: SceneProps['EDIT_PROFILE_INPUT_VIEW']) => (
  <ActiveUserContainer component={EditForm} {...props} />
);
export default EditProfileInputScene;
