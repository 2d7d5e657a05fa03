import {StyleSheet, View} from 'react-native';
import {Skeleton, SkeletonLine, skeletonStyle} from '@/app/components/lists/Skeleton';
import {Colors} from '@/app/constants/Theme';

/** Outlines in place of the first modules while they load. */
export const RecommendSkeleton = () => (
  <Skeleton style={styles.block}>
    <View style={styles.header}>
      <View style={styles.icon} />
      <SkeletonLine width={72} />
    </View>
    <Row />
    <Row />
    <Row />
  </Skeleton>
);

const Row = () => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <SkeletonLine width="55%" />
      <SkeletonLine width="100%" />
      <SkeletonLine width="30%" />
    </View>
    <View style={styles.cover} />
  </View>
);

const ICON = 25;
const COVER = 84;

const styles = StyleSheet.create({
  block: {marginTop: 12, paddingBottom: 22, backgroundColor: Colors.white},
  header: {height: 50, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 15},
  icon: {...skeletonStyle, width: ICON, height: ICON},
  row: {flexDirection: 'row', gap: 19, paddingTop: 22, paddingHorizontal: 15},
  texts: {flex: 1, justifyContent: 'space-between', paddingVertical: 4},
  cover: {...skeletonStyle, width: COVER, height: COVER},
});
