import {StyleSheet, View} from 'react-native';
import {Skeleton, SkeletonLine, skeletonStyle} from '@/app/components/lists/Skeleton';
import {Colors} from '@/app/constants/Theme';

export const TimelineSkeleton = () => (
  <Skeleton>
    {[0, 1, 2].map(index => (
      <View key={index} style={styles.entry}>
        <View style={styles.person}>
          <View style={styles.avatar} />
          <View style={styles.names}>
            <SkeletonLine width={96} />
            <SkeletonLine width={60} />
          </View>
        </View>
        <View style={styles.article}>
          <View style={styles.texts}>
            <SkeletonLine width="70%" />
            <SkeletonLine width="100%" />
            <SkeletonLine width="90%" />
          </View>
          <View style={styles.cover} />
        </View>
      </View>
    ))}
  </Skeleton>
);

const AVATAR = 40;
const COVER = 84;

const styles = StyleSheet.create({
  entry: {marginBottom: 12, padding: 15, gap: 16, backgroundColor: Colors.white},
  person: {flexDirection: 'row', alignItems: 'center', gap: 10},
  avatar: {...skeletonStyle, width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2},
  names: {gap: 6},
  article: {flexDirection: 'row', gap: 15},
  texts: {flex: 1, justifyContent: 'space-between', paddingVertical: 4},
  cover: {...skeletonStyle, width: COVER, height: COVER},
});
