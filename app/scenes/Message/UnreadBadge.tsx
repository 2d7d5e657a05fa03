import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

const UnreadBadge = ({unreadCnt}: {unreadCnt: number}) => (
  <View style={styles.badge}>
    <Text style={styles.text}>{unreadCnt > 99 ? '99+' : unreadCnt}</Text>
  </View>
);
export default UnreadBadge;

export const BADGE_HEIGHT = 18;

const styles = StyleSheet.create({
  badge: {
    height: BADGE_HEIGHT,
    minWidth: BADGE_HEIGHT,
    paddingHorizontal: 5,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.Kermes,
  },
  text: {fontSize: Sizes.font11, color: Colors.white},
});
