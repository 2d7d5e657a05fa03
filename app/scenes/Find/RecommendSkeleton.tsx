import {useEffect, useState} from 'react';
import {Animated, type DimensionValue, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

const BREATH = 900;

/** Keeps the room of the first modules while they are on their way. */
export function RecommendSkeleton() {
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(opacity, {toValue, duration: BREATH, isInteraction: false, useNativeDriver: !isBrowser});
    const breathing = Animated.loop(Animated.sequence([fade(0.5), fade(1)]));
    breathing.start();
    return () => breathing.stop();
  }, [opacity]);
  return (
    <View accessibilityLabel="加载中" style={styles.block}>
      <Animated.View style={{opacity}}>
        <View style={styles.header}>
          <View style={styles.icon} />
          <Line width={72} />
        </View>
        <Row />
        <Row />
        <Row />
      </Animated.View>
    </View>
  );
}

const Line = ({width}: {width: DimensionValue}) => <View style={[styles.line, {width}]} />;

const Row = () => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <Line width="55%" />
      <Line width="100%" />
      <Line width="30%" />
    </View>
    <View style={styles.cover} />
  </View>
);

const ICON = 25;
const COVER = 84;
const shade = {borderRadius: 4, backgroundColor: Colors.bgColor};

const styles = StyleSheet.create({
  block: {marginTop: 12, paddingBottom: 22, backgroundColor: Colors.white},
  header: {height: 50, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 15},
  icon: {...shade, width: ICON, height: ICON},
  row: {flexDirection: 'row', gap: 19, paddingTop: 22, paddingHorizontal: 15},
  texts: {flex: 1, justifyContent: 'space-between', paddingVertical: 4},
  line: {...shade, height: 16},
  cover: {...shade, width: COVER, height: COVER},
});
