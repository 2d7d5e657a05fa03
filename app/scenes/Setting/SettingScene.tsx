import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {injectedActions, injectedProps, SettingView} from './SettingView';

const SettingScene = () => (
  <ActiveUserContainer component={SettingView} injectedProps={injectedProps} injectedActions={injectedActions} />
);
export default SettingScene;
