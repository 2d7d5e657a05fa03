import type {SceneProps} from '@/app/router';
import {ModifyUserProfileContainer} from '@/packages/user/containers/ModifyUserProfileContainer';
import {IdentitySchoolInfoView, injectedActions} from './IdentitySchoolInfoView';

const IdentitySchoolInfoWrapper = (props: SceneProps['IDENTITY_SCHOOL_INFO_VIEW']) => (
  <ModifyUserProfileContainer {...props} component={IdentitySchoolInfoView} injectedActions={injectedActions} />
);
export default IdentitySchoolInfoWrapper;
