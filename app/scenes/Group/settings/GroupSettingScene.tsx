import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {useSelector} from 'react-redux';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import type {SceneProps} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {getGroupUserPerm} from '@/packages/content/model/group/selectors/members';
import {activeUserId} from '@/packages/user/selectors/session';
import {useGroupDetail} from '../useGroupDetail';
import {GroupSettingView, settingsTitle} from './GroupSettingView';
import {type GroupSettingProps, injectedProps} from './groupSettingProps';

const GroupSettingScene = (props: SceneProps['GROUP_SETTING_VIEW']) => (
  <GroupContainer {...props} component={GroupSetting} injectedProps={injectedProps} />
);
export default GroupSettingScene;

function GroupSetting(props: GroupSettingProps) {
  // a group that was loaded as part of a list lacks the viewer's roles
  const hasRoles = useSelector(
    (state: RootState) => 'isGroupAdmin' in getGroupUserPerm(state, props.groupId, activeUserId(state)),
  );
  // the last complete props: a deleted group disappears from the store while its settings page is still closing
  const lastProps = useRef<GroupSettingProps>(undefined);
  if (props.site.id && hasRoles) lastProps.current = props;
  return lastProps.current ? <GroupSettingView {...lastProps.current} /> : <UnknownGroup {...props} />;
}

/** Loads the group and the viewer's roles, which the store may lack after a notice has opened the page. */
function UnknownGroup(props: GroupSettingProps) {
  const {state, reload} = useGroupDetail(props);
  return (
    <View style={styles.page}>
      {state === 'failed' ? <LoadFailedView reload={reload} containerStyle={styles.failed} /> : <LoadingView />}
      <NavBar title={settingsTitle(props.siteType)} showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  failed: {flex: 1, paddingTop: NAV_BAR_HEIGHT + 50},
});
