import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {
  GroupNotificationDetailsContainer,
  type GroupNotificationDetailsProvidedProps,
} from '@/packages/messaging/containers/messageContainers';
import {SocialNotifyDetailView} from './SocialNotifyDetailView';

type SceneProvidedProps = SceneProps['SOCIAL_NOTIFY_DETAIL'];
export type DetailProvidedProps = SceneProvidedProps & GroupNotificationDetailsProvidedProps;

const SocialNotifyDetailScene = (props: SceneProvidedProps) => (
  <GroupNotificationDetailsContainer {...props} component={WithGroup} />
);
export default SocialNotifyDetailScene;

const WithGroup = (props: DetailProvidedProps) => <GroupContainer {...props} component={SocialNotifyDetailView} />;
