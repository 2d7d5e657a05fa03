import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {isUserRegistered, register, registerThroughThird, registerWithVerifyMobile} from '../actions/registration';
import {checkUserBindedWithThird, loginThroughThird, loginWithPwd, loginWithSmsCode} from '../actions/session';
import {fetchUserPermissions} from '../actions/users';
import {requestSmsCode, sendVerifiedEmail, verifyPhoneNumber} from '../actions/verification';
import {
  activeUserDetail,
  activeUserId,
  activeUserInfo,
  getVerifyTokenResult,
  isUserLogined,
} from '../selectors/session';

const login = {
  props: state => ({
    isUserLogined: isUserLogined(state),
    verifyTokenResult: getVerifyTokenResult(state),
    ...(isUserLogined(state) && {
      userInfo: plain(activeUserInfo(state)),
      detailInfo: plain(activeUserDetail(state)),
      activeUserId: activeUserId(state),
    }),
  }),
  actions: {
    register,
    isUserRegistered,
    loginWithPwd,
    requestSmsCode,
    verifyPhoneNumber,
    loginWithSmsCode,
    sendVerifiedEmail,
    registerWithVerifyMobile,
    checkUserBindedWithThird,
    registerThroughThird,
    loginThroughThird,
    fetchUserPermissions,
  },
} satisfies ContainerSpec;
export type LoginProvidedProps = ProvidedProps<typeof login>;

export const LoginContainer = <View,>(own: ContainerProps<View, typeof login>) => <Container spec={login} {...own} />;
