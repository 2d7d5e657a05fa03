import {Record} from 'immutable';
import {UserDetail} from './UserDetail';
import {UserInfo} from './UserInfo';

const UserProfileProps = {
  userInfo: new UserInfo(),
  userDetail: new UserDetail(),
};

export class UserProfile extends Record(UserProfileProps, 'UserProfileRecord') {}

export const UserProfileRecord = UserProfile;
