import {StyleSheet, Text, View} from 'react-native';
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

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.bgColor},
  text: {fontSize: Sizes.font14, color: Colors.text96},
});
