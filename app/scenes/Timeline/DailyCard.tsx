import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {PlainDaily} from '../Daily/data/dailySelectors';
import {getDailyBgImage} from './TimeOfDayHelpers';

const AROUND_TEXT = 60;

/** The newest issue of the daily reading, over a sky that matches the time of day. */
export function DailyCard({dailys}: {dailys: readonly PlainDaily[]}) {
  const [dailyHeight, setDailyHeight] = useState(HEIGHT);
  const [issue] = dailys;
  const {title, solarTime, description} = issue ?? {};
  const grow = (textHeight: number) => setDailyHeight(Math.max(textHeight + AROUND_TEXT, HEIGHT));
  return (
    <TouchButton
      changeOpacity
      activeOpacity={0.85}
      accessibilityLabel={title ? `日报：${title}` : '日报'}
      customAnalPayload={{event: '动态-日报卡片-点击日报卡片'}}
      onPress={() => issue && open('DAILY_HOME_VIEW')}
      buttonStyle={styles.card}
      style={[styles.content, {height: dailyHeight}]}
    >
      <Image source={getDailyBgImage()} resizeMode="cover" style={[styles.picture, {height: dailyHeight}]} />
      <View style={styles.texts} onLayout={({nativeEvent}) => grow(nativeEvent.layout.height)}>
        {title ? (
          <View style={styles.titleLine}>
            <View style={styles.dash} />
            <Text style={styles.title}>{title}</Text>
            <View style={styles.dash} />
          </View>
        ) : null}
        <Text style={styles.lunar}>{solarTime?.lunar ?? ''}</Text>
        <Text style={styles.description}>{description ?? ''}</Text>
      </View>
    </TouchButton>
  );
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH * 378) / 690;
const RADIUS = 8;
const onSky = {
  color: Colors.white,
  textAlign: 'center',
  textShadowColor: 'rgba(20, 40, 80, 0.35)',
  textShadowOffset: {width: 0, height: 1},
  textShadowRadius: 4,
} as const;

const styles = StyleSheet.create({
  card: {
    width: WIDTH,
    alignSelf: 'center',
    borderRadius: RADIUS,
    backgroundColor: Colors.blueCA,
    boxShadow: '0 4px 14px rgba(40, 90, 150, 0.22)',
  },
  content: {justifyContent: 'center', borderRadius: RADIUS, overflow: 'hidden'},
  picture: {position: 'absolute', top: 0, left: 0, width: WIDTH},
  texts: {alignItems: 'center', paddingHorizontal: 24},
  titleLine: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 10},
  dash: {width: 14, height: 1.5, borderRadius: 1, backgroundColor: Colors.white},
  title: {...onSky, flexShrink: 1, fontSize: Sizes.font20, lineHeight: 28, fontWeight: 'bold'},
  lunar: {...onSky, marginTop: 8, fontSize: Sizes.font12, lineHeight: 16},
  description: {...onSky, marginTop: 10, fontSize: Sizes.font14, lineHeight: 21},
});
