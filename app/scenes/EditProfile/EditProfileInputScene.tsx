import type {SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {ActiveUserContainer, type ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';
import {Newest} from '../Common/Newest';
import {EditForm} from './EditForm';

type InputProps = SceneProps['EDIT_PROFILE_INPUT_VIEW'];

const EditProfileInputScene = (props: InputProps) => <ActiveUserContainer component={NewestProfile} {...props} />;
export default EditProfileInputScene;

function NewestProfile(props: InputProps & ActiveUserGiven) {
  const {types, activeUserId = '', activeUserDetail, fetchUserInfo} = props;
  if (types !== 'personalSign') return <EditForm {...props} />;
  return (
    <Newest bar={{title: '简介', showLeftImage: true}} ask={() => outcome(fetchUserInfo, {userId: activeUserId})}>
      {() => {
        // who was certified meanwhile may have written more than others can
        const isCertified = activeUserDetail.teacherIdentifiedStatus === 'review_passed';
        return <EditForm {...props} certifiedTeacher={props.certifiedTeacher || isCertified} />;
      }}
    </Newest>
  );
}
