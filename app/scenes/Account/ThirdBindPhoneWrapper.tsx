import type {SceneProps} from '@/app/router';
import {LoginContainer} from '@/packages/user/containers/LoginContainer';
import {injectedActions, ThirdBindPhoneForm} from './ThirdBindPhoneForm';

const ThirdBindPhoneWrapper = ({thirdData}: SceneProps['THIRD_BIND_PHONE_VIEW']) => (
  <LoginContainer component={ThirdBindPhoneForm} injectedActions={injectedActions} thirdData={thirdData} />
);
export default ThirdBindPhoneWrapper;
