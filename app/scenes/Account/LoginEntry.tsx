import {LoginContainer} from '@/packages/user/containers/LoginContainer';
import {injectedActions, LoginFormView} from './LoginFormView';

const LoginEntry = () => <LoginContainer component={LoginFormView} injectedActions={injectedActions} />;
export default LoginEntry;
