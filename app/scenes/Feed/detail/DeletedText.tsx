import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

/** A message in place of a deleted text. */
export const DeletedText = ({text}: {text: string}) => (
  <View style={styles.box}>
    <Text style={styles.text}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  box: {margin: 20, paddingVertical: 40, alignItems: 'center', borderRadius: 4, backgroundColor: Colors.bgF8},
  text: {fontSize: Sizes.font15, color: Colors.text96},
});
