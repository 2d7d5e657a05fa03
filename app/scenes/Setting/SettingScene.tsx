import {getFeedbackGroupId} from '@/app/services/config';
import {onUpdateActivityInfo} from '@/packages/content';
import {clearUserBindedToken, closeRealtimeClient} from '@/packages/messaging';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {SettingView} from './SettingView';
import {uploadStateFile} from './uploadStateFile';

const injectedProps = {feedbackGroupId: getFeedbackGroupId};
const injectedActions = {closeRealtimeClient, clearUserBindedToken, onUpdateActivityInfo, uploadStateFile};

const SettingScene = () => (
  <ActiveUserContainer component={SettingView} injectedProps={injectedProps} injectedActions={injectedActions} />
);
export default SettingScene;
