import {createReducer, type Handlers, type Reducer} from '@/packages/common/actions';
import type {InviteRecord} from '@/packages/common/contract/invites';
import {generateUUID} from '@/packages/common/ids';
import {addPage} from '@/packages/common/paging';
import {isPlainObject} from '@/packages/common/reuseEqual';
import {UserState} from '../records/UserState';
import {serviceProvider} from '../serviceProvider';
import {arrayOrEmpty, changeEntry, numberOr, objectsOf} from './changes';
import {mergeDetail, mergeInfo, replaceDetail, replaceInfo} from './profiles';

declare module '@/packages/common/state' {
  interface RootState {
    user: UserState;
  }
}

/** Fields that only the user himself may see. They are removed when the account changes. */
const OWN_PROFILE_FIELDS: ['userInfo' | 'userDetail', string][] = [
  ['userInfo', 'token'],
  ['userInfo', 'username'],
  ['userInfo', 'phone'],
  ['userInfo', 'email'],
  ['userDetail', 'inviteCode'],
  ['userDetail', 'lastReadTime'],
];

const publicProfiles = (profiles: UserState['profiles']) =>
  profiles.map(profile =>
    OWN_PROFILE_FIELDS.reduce((shown, path) => (shown.getIn(path) ? shown.deleteIn(path) : shown), profile),
  );

const invitedId = ({beInvitedUser}: Partial<InviteRecord>) => beInvitedUser?.detail?.userId;

const handlers: Handlers<UserState> = {
  LOGIN_OUT: (state, payload) =>
    state.merge({
      activeUser: undefined,
      token: undefined,
      registeredUser: undefined,
      isAutoLogin: false,
      loginSessionKey: generateUUID(),
      verifyTokenResult: payload?.verifyTokenResult,
    }),

  LOGIN_SUCCEED: (state, {userInfo, userDetail, isAutoLogin}) => {
    if (!userInfo?.id) return state;
    return replaceDetail(replaceInfo(state, userInfo), userDetail, userInfo.id).merge({
      activeUser: userInfo.id,
      token: userInfo.token,
      isAutoLogin: Boolean(isAutoLogin) || state.isAutoLogin,
    });
  },

  REGISTER_SUCCEED: (state, {userInfo, registerType}) => {
    if (!userInfo?.id) return state;
    const token = registerType === 'email' ? state.token : userInfo.token;
    return replaceInfo(state, userInfo).merge({token, registeredUser: userInfo.id});
  },

  LOGIN_AFTER_REGISTER_SUCCEED: (state, {activeUserId}) => state.set('activeUser', activeUserId),

  ADD_USERS: (state, {userList}) =>
    (objectsOf(userList) ?? []).reduce(
      (result, {userInfo, userDetail}) => replaceDetail(replaceInfo(result, userInfo), userDetail, userInfo?.id),
      state,
    ),
  ADD_USER_INFOS: (state, {userList}) => arrayOrEmpty(userList).reduce(replaceInfo, state),
  ADD_USER_DETAILS: (state, {detailList}) => arrayOrEmpty(detailList).reduce(mergeDetail, state),
  UPDATE_USERS: (state, {userList}) =>
    (objectsOf(userList) ?? []).reduce(
      (result, {userInfo, userDetail}) => mergeDetail(mergeInfo(result, userInfo), userDetail),
      state,
    ),
  UPDATE_USER_BASIC_INFO: (state, {userInfo}) => mergeInfo(state, userInfo),
  UPDATE_USER_DETAIL_INFO: (state, {userDetail}) => mergeDetail(state, userDetail),

  ON_PERMISSION_LOADED: (state, {userId, perms}) => {
    if (!isPlainObject(perms?.permissions)) return state;
    const permitted = changeEntry(state, 'permission', userId, () => perms.permissions);
    return changeEntry(permitted, 'editorRole', userId, () => perms.editorRole);
  },

  ON_UPDATE_INVITERECORD: (state, {userId, pagingMode, result}) =>
    changeEntry(state, 'inviteRecord', userId, old => {
      const known = old?.datas ?? [];
      const datas = objectsOf(result?.datas);
      return {
        totalCnt: numberOr(result?.totalCnt, old?.totalCnt),
        datas: datas && pagingMode !== 'pullLoad' ? datas : addPage(known, datas ?? [], invitedId),
      };
    }),
  ON_UPDATE_INVITE_INFO: (state, {userId, data}) => changeEntry(state, 'inviteInfo', userId, () => data),
  ON_UPDATE_TEACHER_IDENTIFY_RECORD: (state, {userId, identify}) =>
    changeEntry(state, 'teacherIdentifyRecord', userId, () => identify),

  WEXA_APP_RESET: ({loginSessionKey}) => serviceProvider.UserState({loginSessionKey}),
  REHYDRATE: (state, _restored, action) => serviceProvider.onRehydrate(state, action),
};

const accountReducer = createReducer(() => new UserState(), handlers);

/** Handles the session and the profiles itself, and passes all other actions to the installed service. */
export const reducer: Reducer<UserState> = (state = serviceProvider.UserState(), given) =>
  Object.hasOwn(handlers, given.type) ? accountReducer(state, given) : serviceProvider.handleActions(state, given);
reducer.ownership = {
  shared: {
    // not reset here, because the handlers above change these fields themselves when a user signs in or out
    activeUser: true,
    registeredUser: true,
    token: true,
    isAutoLogin: true,
    loginSessionKey: true,
    verifyTokenResult: true,
    profiles: publicProfiles,
    followers: true,
    followees: true,
    starDatas: true,
    medalInfo: true,
    statDataRank: true,
  },
  viewerSpecific: ['activeUserWallet', 'activeUserFollowStatus', 'followDetailInfo'],
};
