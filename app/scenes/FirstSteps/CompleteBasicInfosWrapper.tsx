import {ModifyUserProfileContainer} from '@/packages/user/containers/ModifyUserProfileContainer';
import {CompleteBasicInfosView} from './CompleteBasicInfosView';

const CompleteBasicInfosWrapper = () => <ModifyUserProfileContainer component={CompleteBasicInfosView} />;
export default CompleteBasicInfosWrapper;
