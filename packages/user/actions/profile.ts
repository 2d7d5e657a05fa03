import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {requireSameUser} from '@/packages/common/slices';
import {isMobilePhoneNum} from '../api/phoneNumbers';
import * as api from '../api/profile';
import {setPersonalInfos} from '../api/users';
import type {UserDetailFields} from '../records/UserDetail';
import {getUserDetailId, registeredUserId, resolveUserId, userInfoById} from '../selectors/session';
import {serviceProvider} from '../serviceProvider';
import {handleIntegral} from './points';
import {uploadFiles} from './uploadFiles';

/** Fields of a profile. A file to upload is {type: 'file', fileUri}. */
type ProfileFields = Record<string, any>;

interface DetailSaved {
  userDetail: Partial<UserDetailFields>;
  /** The points that the user has earned by this change. */
  point?: number;
}

/**
 * Saves the first profile after a registration. If the user registered with a mobile number, this also signs him in.
 */
export const setPersonalInfo = asyncAction(
  'setPersonalInfo',
  {reportsBy: 'valueOrRejection'},
  async (
    work: ActionContext<{userId?: string; basicInfo?: ProfileFields; detailInfo?: ProfileFields}>,
  ): Promise<unknown> => {
    const {dispatch, state, params} = work;
    const userId = params.userId || registeredUserId(state)!;
    const {username} = userInfoById(state, userId);
    const [basicInfo, detailInfo] = await uploadFiles(
      work,
      [
        {...params.basicInfo, id: userId},
        {...params.detailInfo, id: getUserDetailId(state, userId)!},
      ],
      params.platform,
    );
    const saved = await setPersonalInfos({basicInfo, detailInfo});
    const login = username && isMobilePhoneNum(username);
    dispatch(
      withCacheClear(
        action('UPDATE_USERS', {userList: [saved]}),
        ...(login ? [action('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: userId})] : []),
      ),
    );
    requireSameUser(work);
    const addPoints = serviceProvider.actions().handleIntegral ?? handleIntegral;
    return dispatch(
      addPoints({
        constraintId: userId,
        constraintType: 'user',
        action: 'SUPPLEMENT_USERINFO',
        payload: {platform: params.platform},
      }),
    );
  },
);

export const updateUserBasicInfo = asyncAction(
  'updateUserBasicInfo',
  {reportsBy: 'valueOrRejection'},
  async (work: ActionContext<{userId?: string; basicInfo?: ProfileFields}>) => {
    const {dispatch, state, params} = work;
    const id = resolveUserId(state, params.userId);
    const {gender} = params.basicInfo ?? {};
    const fields = {...params.basicInfo, id, ...((gender || gender === 0) && {gender: Number(gender)})};
    const [basicInfo] = await uploadFiles(work, [fields], params.platform);
    const {userInfo} = await api.updateUserBasicInfo({basicInfo});
    dispatch(withCacheClear(action('UPDATE_USER_BASIC_INFO', {userInfo})));
  },
);

export const updateUserDetailInfo = asyncAction(
  'updateUserDetailInfo',
  {reportsBy: 'valueOrRejection'},
  async (
    work: ActionContext<{userId?: string; detailInfo?: ProfileFields; success?: () => void}>,
  ): Promise<DetailSaved> => {
    const {dispatch, state, params} = work;
    const userId = resolveUserId(state, params.userId);
    const fields = {...params.detailInfo, id: getUserDetailId(state, userId)!, userId};
    const [detailInfo] = await uploadFiles(work, [fields], params.platform);
    const {userDetail, point} = await api.updateUserDetailInfo({detailInfo});
    dispatch(withCacheClear(action('UPDATE_USER_DETAIL_INFO', {userDetail})));
    params.success?.();
    return {userDetail, point};
  },
);

const BASIC_FIELDS = ['avatar', 'nickname', 'gender', 'type'];

/** Saves fields of a profile. The backend stores some of them with the user and the others with his detail. */
export const updateUserInfo = asyncAction(
  'updateUserInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, state, params}: ActionContext<ProfileFields>): Promise<{point: number}> => {
    const {platform, onSuccess: _onSuccess, onFailed: _onFailed, ...fields} = params;
    const userId = resolveUserId(state, fields.userId);
    const part = (isBasic: boolean) =>
      Object.fromEntries(Object.entries(fields).filter(([name]) => BASIC_FIELDS.includes(name) === isBasic));
    const [, {point}] = await Promise.all([
      dispatch(updateUserBasicInfo({userId, basicInfo: part(true), platform})),
      dispatch(updateUserDetailInfo({userId, detailInfo: part(false), platform})),
    ]);
    return {point: point || 0};
  },
);
