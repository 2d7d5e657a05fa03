import {initMessenger, updateDeviceToken} from '@/packages/messaging';
import {LoginContainer} from '@/packages/user';
import {preloadData} from '@/packages/user/actions/preload';
import {LoginFormView} from './LoginFormView';

const injectedActions = {preloadData, initMessenger, updateDeviceToken};

const LoginEntry = () => <LoginContainer component={LoginFormView} injectedActions={injectedActions} />;
export default LoginEntry;
