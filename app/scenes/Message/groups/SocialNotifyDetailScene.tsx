import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {
  GroupNotificationDetailsContainer,
  type GroupNotificationDetailsGiven,
} from '@/packages/messaging/containers/messageContainers';
import {SocialNotifyDetailView} from './SocialNotifyDetailView';

type SceneGiven = SceneProps['SOCIAL_NOTIFY_DETAIL'];
export type DetailGiven = SceneGiven & GroupNotificationDetailsGiven;

const SocialNotifyDetailScene = (props: SceneGiven) => (
  <GroupNotificationDetailsContainer {...props} component={WithGroup} />
);
export default SocialNotifyDetailScene;

const WithGroup = (props: DetailGiven) => <GroupContainer {...props} component={SocialNotifyDetailView} />;
