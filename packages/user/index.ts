import {init, type UserOptions} from './init';
import {serviceWEXA} from './service';
import {serviceProvider} from './serviceProvider';

export {init, type UserOptions};
export default {init};

export {LoginContainer} from './containers/LoginContainer';
export {MainContainer} from './containers/MainContainer';
export {ModifyUserProfileContainer} from './containers/ModifyUserProfileContainer';
export {PermissionContainer} from './containers/PermissionContainer';
export {RegisterContainer} from './containers/RegisterContainer';
export {UserProfileContainer} from './containers/UserProfileContainer';
export {reducer} from './reducer';
export * from './selectors';
export {serviceProvider, serviceWEXA};
export const {getRecordMap} = serviceProvider;
export const {
  become,
  updateUserBasicInfo,
  updateUserDetailInfo,
  checkNickname,
  fetchUserInfo,
  onUserInfoDatas,
  parseIncomingUserInfo,
  batchedFetchUserBasicInfo,
  fetchUserBasicInfo,
  fetchUserDetailInfo,
  fetchUserInviteCode,
  localAddUserList,
  getAddUserListActions,
  fetchUserPermissions,
  onUserPermissions,
  loginWithPwd,
  loginSucceeded,
  permissionLoaded,
  logOut,
  searchWithUser,
  searchUsersAndStore,
  searchGroupTeachers,
  isUserRegistered,
  fetchUserFollowStatus,
  parseIncomingSuperStar,
  parseIncomingUserStatDataRankList,
  fetchUserAchvDatas,
  onSuperStarDatas,
  onUserAchvDatas,
  addUserAchvDatasAction,
  onUserStatDataRankList,
  initialFollowInfoTimer,
  clearFollowTimer,
  checkUserBindedWithThird,
  registerThroughThird,
  loginThroughThird,
  requestSmsCode,
  fetchTeacherIdentifyInfo,
  submitTeacherIdentifyInfo,
} = serviceWEXA.actions;
