import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {Colors} from '@/app/constants/Theme';
import {isTab} from '@/app/router/sceneKeys';

/** Stands where a page will come. */
export const Missing = ({sceneKey}: {sceneKey: string}) => (
  <View testID={sceneKey} style={styles.page}>
    <NavBar showLeftImage={!isTab(sceneKey)} />
    <EmptyView desc="敬请期待" />
  </View>
);

/** Stands where a page's code couldn't be loaded. */
export const LoadFailed = ({reload}: {reload: () => void}) => (
  <View style={styles.page}>
    <NavBar showLeftImage />
    <LoadFailedView reload={reload} containerStyle={styles.failed} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.bgColor},
  failed: {backgroundColor: Colors.trans},
});
