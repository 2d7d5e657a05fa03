import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {InviteInfoContainer} from '@/packages/user/containers/InviteInfoContainer';

const pageConfig = {
  listPropName: 'datas',
  hideSeperator: true,
  location: ListViewLocations.INVITE_RECORD_CELL,
  empty: {emptyType: 'DEFAULT_NO_CONTENT', desc: '还没有记录，快去邀请好友吧~'},
} as const;

/** The friends whom a user has invited. */
const InviteRecordScene = ({userId}: SceneProps['INVITE_RECORD']) => (
  <View style={styles.page}>
    <InviteInfoContainer
      component={PageContent<ListPropsOf<typeof InviteInfoContainer>>}
      pageConfig={{...pageConfig, activeUserId: userId, fetchDataParams: {userId}}}
    />
    <NavBar title="邀请记录" showLeftImage />
  </View>
);
export default InviteRecordScene;

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white}});
