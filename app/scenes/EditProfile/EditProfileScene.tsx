import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {EditProfileView, injectedProps} from './EditProfileView';

const EditProfileScene = () => <ActiveUserContainer component={EditProfileView} injectedProps={injectedProps} />;
export default EditProfileScene;
