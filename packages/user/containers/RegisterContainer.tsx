import {
  type ActionCreators,
  bindActionCreator,
  Container,
  type ContainerProps,
  type ContainerSpec,
} from '@/packages/common/Container';
import {setPersonalInfo} from '../actions/profile';
import {checkNickname, register, registerViaEmail} from '../actions/registration';
import {loginWithPwd} from '../actions/session';
import * as UserActions from '../actions/userActions';
import {requestSmsCode, sendVerifiedEmail} from '../actions/verification';
import {serviceProvider} from '../serviceProvider';

const registration = {
  actions: {
    loginWithPwd,
    registerViaMobile: register,
    requestSmsCode,
    setPersonalInfo,
    registerViaEmail,
    sendVerifiedEmail,
    checkNickname,
  },
  // read the service's actions at each mount: another service may be installed after this file was loaded
  methods: dispatch => {
    const creators: ActionCreators = {...UserActions, ...serviceProvider.actions()};
    return Object.fromEntries(
      Object.entries(creators).map(([name, creator]) => [name, bindActionCreator(creator, dispatch)]),
    );
  },
} satisfies ContainerSpec;

export const RegisterContainer = <View,>(own: ContainerProps<View, typeof registration>) => (
  <Container spec={registration} {...own} />
);
