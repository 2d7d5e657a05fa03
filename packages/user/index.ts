import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {type BackendSettings, initLibrary} from '@/packages/common/cloud/library';
import {setClient} from '@/packages/common/cloud/run';
import type {DeviceInfo} from '@/packages/common/contract';
import {serviceWEXA} from './service';
import {serviceProvider, type UserService} from './serviceProvider';

export interface UserOptions {
  leancloud?: BackendSettings;
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
  service?: UserService;
}

/** Prepares the package; what isn't given stays as it was, but for the service. */
export function init({leancloud, service, ...client}: UserOptions) {
  if (leancloud) initLibrary(leancloud, httpTransport);
  setClient(client);
  serviceProvider.init(service);
}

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
