import type {SceneProps} from '@/app/router';
import {GroupBaseInfoContainer} from '@/packages/content/containers/GroupBaseInfoContainer';
import {
  SocialInfoContainer,
  type SocialInfoProvidedProps,
} from '@/packages/messaging/containers/notificationContainers';
import {groupConvsByGroupId, type NoticeGroups} from './groupConvsByGroupId';
import {SocialNotifyListView} from './SocialNotifyListView';

type SceneProvidedProps = SceneProps['SOCIAL_NOTIFY_LIST'];
export type ListProvidedProps = SceneProvidedProps & Omit<SocialInfoProvidedProps, 'convList'> & NoticeGroups;

const SocialNotifyListScene = (props: SceneProvidedProps) => (
  <SocialInfoContainer {...props} mapStateWrapper={groupConvsByGroupId} component={WithGroups} />
);
export default SocialNotifyListScene;

const WithGroups = (props: ListProvidedProps) => <GroupBaseInfoContainer {...props} component={SocialNotifyListView} />;
