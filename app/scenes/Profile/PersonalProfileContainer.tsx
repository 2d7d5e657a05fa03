import {useEffect} from 'react';
import type {SceneProps} from '@/app/router';
import {UserProfileContainer} from '@/packages/user/containers/UserProfileContainer';
import {PersonalProfileView} from './PersonalProfileView';
import {injectedActions, injectedProps, type ProfileProps} from './profileProps';

const PersonalProfileContainer = (props: SceneProps['PERSONAL_PROFILE']) => (
  <UserProfileContainer
    {...props}
    key={props.userId}
    component={ProfileLoader}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default PersonalProfileContainer;

function ProfileLoader(props: Omit<ProfileProps, 'certifiedTeacher'>) {
  const {userId, fetchUserInfo, fetchUserPermissions, fetchUserEducationRecord, userDetail} = props;
  useEffect(() => {
    if (!userId) return;
    // both are of use also where the user's own record couldn't be had
    Promise.resolve(fetchUserInfo({userId})).finally(() => {
      fetchUserPermissions({userId});
      fetchUserEducationRecord({userId});
    });
  }, [userId, fetchUserInfo, fetchUserPermissions, fetchUserEducationRecord]);
  return <PersonalProfileView {...props} certifiedTeacher={userDetail?.teacherIdentifiedStatus === 'review_passed'} />;
}
