import type {SceneProps} from '@/app/router';
import {GroupBaseInfoContainer} from '@/packages/content/containers/GroupBaseInfoContainer';
import {SocialInfoContainer, type SocialInfoGiven} from '@/packages/messaging/containers/notificationContainers';
import {groupConvsByGroupId, type NoticeGroups} from './groupConvsByGroupId';
import {SocialNotifyListView} from './SocialNotifyListView';

type SceneGiven = SceneProps['SOCIAL_NOTIFY_LIST'];
export type ListGiven = SceneGiven & Omit<SocialInfoGiven, 'convList'> & NoticeGroups;

const SocialNotifyListScene = (props: SceneGiven) => (
  <SocialInfoContainer {...props} mapStateWrapper={groupConvsByGroupId} component={WithGroups} />
);
export default SocialNotifyListScene;

const WithGroups = (props: ListGiven) => <GroupBaseInfoContainer {...props} component={SocialNotifyListView} />;
