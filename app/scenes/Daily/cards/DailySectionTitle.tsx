import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

export const DailySectionTitle = ({title = ''}: {title?: string}) => (
  <View style={styles.band}>
    <View style={styles.rule} />
    <Text accessibilityRole="header" style={styles.title}>
      {title.replace(/\s/g, '')}
    </Text>
    <View style={styles.rule} />
  </View>
);

const styles = StyleSheet.create({
  band: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 15,
    backgroundColor: Colors.bgColor,
  },
  rule: {width: 13, height: 0.5, backgroundColor: Colors.text75},
  // `letterSpacing` also adds space after the last character, which the margins balance
  title: {flexShrink: 1, marginLeft: 7, marginRight: 5, letterSpacing: 2, fontSize: Sizes.font14, color: Colors.text75},
});
