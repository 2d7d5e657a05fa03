import {StyleSheet, View} from 'react-native';
import {OutlinedLine, Outlines, outlined} from '@/app/components/lists/Outlines';
import {Colors} from '@/app/constants/Theme';

/** Keeps the room of the first modules while they are on their way. */
export const RecommendSkeleton = () => (
  <Outlines style={styles.block}>
    <View style={styles.header}>
      <View style={styles.icon} />
      <OutlinedLine width={72} />
    </View>
    <Row />
    <Row />
    <Row />
  </Outlines>
);

const Row = () => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <OutlinedLine width="55%" />
      <OutlinedLine width="100%" />
      <OutlinedLine width="30%" />
    </View>
    <View style={styles.cover} />
  </View>
);

const ICON = 25;
const COVER = 84;

const styles = StyleSheet.create({
  block: {marginTop: 12, paddingBottom: 22, backgroundColor: Colors.white},
  header: {height: 50, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 15},
  icon: {...outlined, width: ICON, height: ICON},
  row: {flexDirection: 'row', gap: 19, paddingTop: 22, paddingHorizontal: 15},
  texts: {flex: 1, justifyContent: 'space-between', paddingVertical: 4},
  cover: {...outlined, width: COVER, height: COVER},
});
