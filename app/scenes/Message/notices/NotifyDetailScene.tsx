import type {SceneProps} from '@/app/router';
import {hideDynamicMessageGuideGuide} from '@/app/services/guide/guideActions';
import {NotificationDetailContainer} from '@/packages/messaging/containers/notificationContainers';
import {localAddUserList} from '@/packages/user/actions/users';
import {NotifyDetailView} from './NotifyDetailView';

const injectedActions = {localAddUserList, hideDynamicMessageGuideGuide};
export type NotifyDetailActions = typeof injectedActions;

const NotifyDetailScene = (props: SceneProps['NOTIFY_DETAIL']) => (
  <NotificationDetailContainer {...props} injectedActions={injectedActions} component={NotifyDetailView} />
);
export default NotifyDetailScene;
