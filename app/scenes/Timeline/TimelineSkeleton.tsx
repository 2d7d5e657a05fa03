import {StyleSheet, View} from 'react-native';
import {OutlinedLine, Outlines, outlined} from '@/app/components/lists/Outlines';
import {Colors} from '@/app/constants/Theme';

/** Keeps the room of the first entries while they are on their way. */
export const TimelineSkeleton = () => (
  <Outlines>
    {[0, 1, 2].map(index => (
      <View key={index} style={styles.entry}>
        <View style={styles.person}>
          <View style={styles.avatar} />
          <View style={styles.names}>
            <OutlinedLine width={96} />
            <OutlinedLine width={60} />
          </View>
        </View>
        <View style={styles.article}>
          <View style={styles.texts}>
            <OutlinedLine width="70%" />
            <OutlinedLine width="100%" />
            <OutlinedLine width="90%" />
          </View>
          <View style={styles.cover} />
        </View>
      </View>
    ))}
  </Outlines>
);

const AVATAR = 40;
const COVER = 84;

const styles = StyleSheet.create({
  entry: {marginBottom: 12, padding: 15, gap: 16, backgroundColor: Colors.white},
  person: {flexDirection: 'row', alignItems: 'center', gap: 10},
  avatar: {...outlined, width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2},
  names: {gap: 6},
  article: {flexDirection: 'row', gap: 15},
  texts: {flex: 1, justifyContent: 'space-between', paddingVertical: 4},
  cover: {...outlined, width: COVER, height: COVER},
});
