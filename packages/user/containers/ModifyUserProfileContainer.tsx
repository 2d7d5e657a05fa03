import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchGrades} from '../actions/people';
import {setPersonalInfo, updateUserBasicInfo, updateUserDetailInfo, updateUserInfo} from '../actions/profile';
import {checkNickname} from '../actions/registration';
import {
  bindEmailAddress,
  bindMobilePhoneNum,
  requestSmsCode,
  resetPwdByEmail,
  resetPwdWithSmsCode,
} from '../actions/verification';
import {resolveUserId, userDetailById, userInfoById} from '../selectors/session';

export interface ModifyUserProfileProps {
  /** By default the active user, or else the user who has just registered. */
  userId?: string;
}

const modifyProfile = {
  props: (state, own) => {
    const userId = resolveUserId(state, own.userId);
    return {userInfo: plain(userInfoById(state, userId)), userDetail: plain(userDetailById(state, userId))};
  },
  actions: {
    fetchGrades,
    requestSmsCode,
    updateUserInfo,
    resetPwdByEmail,
    bindEmailAddress,
    bindMobilePhoneNum,
    resetPwdWithSmsCode,
    updateUserBasicInfo,
    updateUserDetailInfo,
    setPersonalInfo,
    checkNickname,
  },
} satisfies ContainerSpec<ModifyUserProfileProps>;
export type ModifyUserProfileProvidedProps = ProvidedProps<typeof modifyProfile>;

export const ModifyUserProfileContainer = <View,>(
  own: ModifyUserProfileProps & ContainerProps<View, typeof modifyProfile>,
) => <Container spec={modifyProfile} {...own} />;
