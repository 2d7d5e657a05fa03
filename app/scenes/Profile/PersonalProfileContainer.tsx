import type {SceneProps} from '@/app/router';
import {UserProfileContainer} from '@/packages/user/containers/UserProfileContainer';
import {PersonalProfileView} from './PersonalProfileView';
import {injectedActions, injectedProps, type ProfileProps} from './profileProps';

const PersonalProfileContainer = (props: SceneProps['PERSONAL_PROFILE']) => (
  <UserProfileContainer
    {...props}
    key={props.userId}
    component={Profile}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default PersonalProfileContainer;

const Profile = (props: Omit<ProfileProps, 'certifiedTeacher'>) => (
  <PersonalProfileView {...props} certifiedTeacher={props.userDetail?.teacherIdentifiedStatus === 'review_passed'} />
);
