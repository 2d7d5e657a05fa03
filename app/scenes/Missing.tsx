import {StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {Colors, Sizes} from '@/app/constants/Theme';

/** Stands where a page will come. */
export function Missing({sceneKey}: {sceneKey: string}) {
  return (
    <View style={styles.page}>
      <NavBar title={sceneKey} showLeftImage />
      <Text style={styles.text}>{sceneKey}</Text>
    </View>
  );
}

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
  text: {fontSize: Sizes.font14, color: Colors.text96},
});
