import {bind, Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {setPersonalInfo} from '../actions/profile';
import {checkNickname, register, registerViaEmail} from '../actions/registration';
import {loginWithPwd} from '../actions/session';
import {requestSmsCode, sendVerifiedEmail} from '../actions/verification';
import {serviceProvider} from '../serviceProvider';

const registration: ContainerSpec = {
  actions: {
    loginWithPwd,
    registerViaMobile: register,
    requestSmsCode,
    setPersonalInfo,
    registerViaEmail,
    sendVerifiedEmail,
    checkNickname,
  },
  // another service may be installed after this file was loaded
  methods: dispatch =>
    Object.fromEntries(
      Object.entries(serviceProvider.actions()).map(([name, creator]) => [name, bind(name, creator, dispatch)]),
    ),
};

export const RegisterContainer = (own: ContainerProps) => <Container spec={registration} {...own} />;
