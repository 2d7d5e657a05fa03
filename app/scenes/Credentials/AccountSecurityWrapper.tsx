import type {SceneProps} from '@/app/router';
import {getConfig} from '@/app/services/config';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {AccountSecurityView} from './AccountSecurityView';

const injectedProps = {configs: getConfig};

const AccountSecurityWrapper = (props: SceneProps['ACCOUNT_SECURITY']) => (
  <ActiveUserContainer {...props} component={AccountSecurityView} injectedProps={injectedProps} />
);
export default AccountSecurityWrapper;
