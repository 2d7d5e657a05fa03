import {createCloudCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {TeacherIdentify} from '@/packages/common/contract/education';
import type {InviteRecord} from '@/packages/common/contract/invites';
import {
  array,
  count,
  dictionary,
  flag,
  number,
  object,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  texts,
} from '@/packages/common/schemas';
import {serviceProvider} from '../serviceProvider';
import {parseUserFields} from './userRecords';

export async function updateUserBasicInfo({basicInfo}: {basicInfo: ParamsOf<'wexaUpdateUserBasicInfo'>}) {
  const {user, point} = await runCloudFunc('wexaUpdateUserBasicInfo', {...basicInfo});
  return {userInfo: serviceProvider.parseUserInfoPureObject(user), point: number.read(point)};
}

export async function updateUserDetailInfo({detailInfo}: {detailInfo: ParamsOf<'wexaUpdateUserDetailInfo'>}) {
  const {detail, point} = await runCloudFunc('wexaUpdateUserDetailInfo', {...detailInfo});
  return {
    userDetail: {...serviceProvider.parseUserDetailPureObject(detail), userId: detailInfo.userId},
    point: number.read(point),
  };
}

const permissions = object<AnswerOf<'wexaGetUserPermissions'>>({
  permissions: dictionary(flag),
  editorRole: textOrEmpty,
});

export const fetchUserPermissions = async ({userId}: {userId: string}) =>
  parseRequired(permissions, await runCloudFunc('wexaGetUserPermissions', {userId}));
fetchUserPermissions.cloudFuncName = 'wexaGetUserPermissions';

export const searchPlatformUsers = createCloudCall('wexaSearchPlatformUsers', users => {
  const userList = rowsOf(users).map(user => parseUserFields(user, user.detail));
  return {userList, userIds: userList.map(({userInfo}) => userInfo.id!)};
});

export const fetchUserInviteCode = createCloudCall('wexaFetchUserInfoWithDetails', user => ({
  userList: [parseUserFields(user, user.detail)],
}));

type Invited = InviteRecord['beInvitedUser'];

const detail = object<Invited['detail']>({userId: textOrEmpty, avatar: text});
const inviteRecord = object<InviteRecord>({
  status: textOrEmpty,
  beInvitedUser: object<Invited>({nickname: textOrEmpty, gender: number, detail}),
});

export const fetchUserInviteRecords = createCloudCall('wexaFetchUserInviteRecords', ({datas, totalCnt}) => ({
  datas: parseRequired(array(inviteRecord), datas),
  totalCnt: parse(count, totalCnt),
}));

const inviteInfos = object<AnswerOf<'wexaFetchUserInviteInfos'>>({count, miles: count, point: count});

export const fetchUserInviteInfos = createCloudCall('wexaFetchUserInviteInfos', answer =>
  parseRequired(inviteInfos, answer),
);

const identify = object<TeacherIdentify>({desc: textOrEmpty, imageList: texts});

export async function submitTeacherIdentifyInfo(params: ParamsOf<'wexaSubmitTeacherIdentifyInfo'>) {
  const {userId, desc, imageList} = params;
  const {detail, data} = await runCloudFunc('wexaSubmitTeacherIdentifyInfo', {userId, desc, imageList});
  return {data: parseRequired(identify, data), detail: serviceProvider.parseUserDetailPureObject(detail)};
}

export async function fetchTeacherIdentifyInfo({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchTeacherIdentifyInfo', {userId});
  return {data: identify.read(data)};
}
