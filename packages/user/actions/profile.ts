import {action, type Thunk} from '@/packages/common/actions';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import {isMobilePhoneNum} from '../api/phoneNumbers';
import * as api from '../api/profile';
import {setPersonalInfos} from '../api/users';
import type {UserDetailFields} from '../records/UserDetail';
import {activeUserId, getUserDetailId, registeredUserId, userInfoById} from '../selectors/session';
import {serviceProvider} from '../serviceProvider';
import {uploadFiles} from './fileMarkers';
import {handleIntegral} from './points';
import {changed} from './support';

/** Fields of a profile; a file to upload stands as {type: 'file', fileUri}. */
type ProfileFields = Record<string, any>;

interface DetailSaved {
  userDetail: Partial<UserDetailFields>;
  /** Points that the save earned. */
  point?: number;
}

const whose = (state: RootState, userId?: string) => userId || activeUserId(state) || registeredUserId(state) || '';

/** The first profile after registering with a mobile number also logs in. */
export const setPersonalInfo =
  (
    params: ActionParams<{userId?: string; basicInfo?: ProfileFields; detailInfo?: ProfileFields}>,
  ): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const userId = params.userId || registeredUserId(getState())!;
    const {username} = userInfoById(getState(), userId);
    const [basicInfo, detailInfo] = await uploadFiles(
      [
        {...params.basicInfo, id: userId},
        {...params.detailInfo, id: getUserDetailId(getState(), userId)!},
      ],
      params.platform,
    );
    const saved = await setPersonalInfos({basicInfo, detailInfo});
    const login = username && isMobilePhoneNum(username);
    dispatch(
      changed(
        action('UPDATE_USERS', {userList: [saved]}),
        ...(login ? [action('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: userId})] : []),
      ),
    );
    const addPoints = serviceProvider.actions().handleIntegral ?? handleIntegral;
    return dispatch(
      addPoints({
        constraintId: userId,
        constraintType: 'user',
        action: 'SUPPLEMENT_USERINFO',
        payload: {platform: params.platform},
      }),
    );
  };

export const updateUserBasicInfo =
  (params: ActionParams<{userId?: string; basicInfo?: ProfileFields}>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const id = whose(getState(), params.userId);
    const {gender} = params.basicInfo ?? {};
    const fields = {...params.basicInfo, id, ...((gender || gender === 0) && {gender: Number(gender)})};
    const [basicInfo] = await uploadFiles([fields], params.platform);
    const {userInfo} = await api.updateUserBasicInfo({basicInfo});
    dispatch(changed(action('UPDATE_USER_BASIC_INFO', {userInfo})));
  };

export const updateUserDetailInfo =
  (
    params: ActionParams<{userId?: string; detailInfo?: ProfileFields; success?: () => void}>,
  ): Thunk<Promise<DetailSaved>> =>
  async (dispatch, getState) => {
    const userId = whose(getState(), params.userId);
    const fields = {...params.detailInfo, id: getUserDetailId(getState(), userId)!, userId};
    const [detailInfo] = await uploadFiles([fields], params.platform);
    const {userDetail, point} = await api.updateUserDetailInfo({detailInfo});
    dispatch(changed(action('UPDATE_USER_DETAIL_INFO', {userDetail})));
    params.success?.();
    return {userDetail, point};
  };

const BASIC_FIELDS = ['avatar', 'nickname', 'gender', 'type'];

/** Saves fields of a profile, whichever object of the backend they belong to. */
export const updateUserInfo =
  (params: ActionParams<ProfileFields>): Thunk<Promise<{point: number}>> =>
  async (dispatch, getState) => {
    const {platform, onSuccess: _onSuccess, onFailed: _onFailed, ...fields} = params;
    const userId = whose(getState(), fields.userId);
    const part = (isBasic: boolean) =>
      Object.fromEntries(Object.entries(fields).filter(([name]) => BASIC_FIELDS.includes(name) === isBasic));
    const [, {point}] = await Promise.all([
      dispatch(updateUserBasicInfo({userId, basicInfo: part(true), platform})),
      dispatch(updateUserDetailInfo({userId, detailInfo: part(false), platform})),
    ]);
    return {point: point || 0};
  };
