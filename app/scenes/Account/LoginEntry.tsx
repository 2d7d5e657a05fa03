import {LoginContainer} from '@/packages/user/containers/LoginContainer';
import {injectedActions, injectedProps, LoginFormView} from './LoginFormView';

const LoginEntry = () => (
  <LoginContainer component={LoginFormView} injectedActions={injectedActions} injectedProps={injectedProps} />
);
export default LoginEntry;
