import type {SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {LoadLatest} from '../Common/LoadLatest';
import {EditForm} from './EditForm';

type InputProps = SceneProps['EDIT_PROFILE_INPUT_VIEW'];

const EditProfileInputScene = (props: InputProps) => <ActiveUserContainer component={NewestProfile} {...props} />;
export default EditProfileInputScene;

function NewestProfile(props: InputProps & ActiveUserProvidedProps) {
  const {types, activeUserId = '', activeUserDetail, fetchUserInfo} = props;
  if (types !== 'personalSign') return <EditForm {...props} />;
  return (
    <LoadLatest bar={{title: '简介', showLeftImage: true}} load={() => outcome(fetchUserInfo, {userId: activeUserId})}>
      {() => {
        // certified teachers may write a longer introduction, and `certifiedTeacher` may be outdated
        const isCertified = activeUserDetail.teacherIdentifiedStatus === 'review_passed';
        return <EditForm {...props} certifiedTeacher={props.certifiedTeacher || isCertified} />;
      }}
    </LoadLatest>
  );
}
