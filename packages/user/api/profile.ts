import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {serviceProvider} from '../serviceProvider';
import {parsePlainPair} from './pairs';

export async function updateUserBasicInfo({basicInfo}: {basicInfo: ParamsOf<'wexaUpdateUserBasicInfo'>}) {
  const {user, point} = await runCloudFunc('wexaUpdateUserBasicInfo', {...basicInfo});
  return {userInfo: serviceProvider.parseUserInfoPureObject(user), point};
}

export async function updateUserDetailInfo({detailInfo}: {detailInfo: ParamsOf<'wexaUpdateUserDetailInfo'>}) {
  const {detail, point} = await runCloudFunc('wexaUpdateUserDetailInfo', {...detailInfo});
  return {userDetail: {...serviceProvider.parseUserDetailPureObject(detail), userId: detailInfo.userId}, point};
}

export const fetchUserPermissions = ({userId}: {userId: string}) => runCloudFunc('wexaGetUserPermissions', {userId});
fetchUserPermissions.cloudFuncName = 'wexaGetUserPermissions';

export async function searchPlatformUsers(params: ParamsOf<'wexaSearchPlatformUsers'>) {
  const users = await runCloudFunc('wexaSearchPlatformUsers', params);
  const userList = users.map(user => parsePlainPair(user, user.detail));
  return {userList, userIds: userList.map(({userInfo}) => userInfo.id!)};
}

export async function fetchUserInviteCode(params: {userId: string}) {
  const user = await runCloudFunc('wexaFetchUserInfoWithDetails', params);
  return {userList: [parsePlainPair(user, user.detail)]};
}

export const fetchUserInviteRecords = (params: ParamsOf<'wexaFetchUserInviteRecords'>) =>
  runCloudFunc('wexaFetchUserInviteRecords', params);

export const fetchUserInviteInfos = (params: {userId: string}) => runCloudFunc('wexaFetchUserInviteInfos', params);

export async function submitTeacherIdentifyInfo(params: ParamsOf<'wexaSubmitTeacherIdentifyInfo'>) {
  const {userId, desc, imageList} = params;
  const answer = await runCloudFunc('wexaSubmitTeacherIdentifyInfo', {userId, desc, imageList});
  return {...answer, detail: serviceProvider.parseUserDetailPureObject(answer.detail)};
}

export const fetchTeacherIdentifyInfo = ({userId}: {userId: string}) =>
  runCloudFunc('wexaFetchTeacherIdentifyInfo', {userId});
