import {Image, ImageBackground, StyleSheet, Text, View} from 'react-native';
import {PAGE_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {IconwexaStarMedal} from '@/app/img';
import {secureUrl} from '@/app/platform/webUrl';
import type {GuidanceContentProps, Medal} from './types';

/** A medal of the honour wall, with its requirements. */
export function MedalView({data = {}}: GuidanceContentProps) {
  const {imgUrl, name, desc, require, applyCondition, canApply}: Medal = data;
  return (
    <View style={styles.page}>
      <View style={styles.upper}>
        <View style={styles.frame}>
          <ImageBackground source={IconwexaStarMedal} resizeMode="contain" style={styles.ground}>
            {imgUrl ? <Image source={{uri: secureUrl(imgUrl)}} style={styles.medal} /> : null}
          </ImageBackground>
        </View>
        <View style={styles.above} />
        <Text style={styles.name}>{`${name ?? ''}荣誉专属勋章`}</Text>
        <View style={styles.below} />
      </View>
      <View style={styles.box}>
        {[desc, require, applyCondition].map((line, index) => (
          <Text key={index} style={styles.line}>
            {line}
          </Text>
        ))}
      </View>
      {canApply && (
        <View style={styles.button}>
          <Text style={styles.label}>暂未开放申请</Text>
        </View>
      )}
    </View>
  );
}

const WIDTH = PAGE_WIDTH - 70;

const styles = StyleSheet.create({
  page: {width: WIDTH, height: PAGE_HEIGHT},
  upper: {height: 351},
  frame: {flex: 286, alignItems: 'center'},
  ground: {width: 305, height: 286, alignItems: 'center'},
  medal: {width: 158, height: 158, marginTop: 90},
  above: {flex: 15},
  name: {fontSize: 20, fontWeight: 'bold', textAlign: 'center', color: Colors.white},
  below: {flex: 30},
  box: {
    width: WIDTH,
    paddingHorizontal: 17,
    paddingVertical: 15,
    borderRadius: 4,
    backgroundColor: 'rgba(255,255,255,0.1)',
  },
  line: {fontSize: 12, lineHeight: 17, opacity: 0.7, color: Colors.white},
  button: {
    position: 'absolute',
    bottom: 40 + PAGE_PADDING_BOTTOM,
    width: WIDTH,
    minHeight: 44,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255, 0.5)',
  },
  label: {fontSize: 15, color: '#4B8DCF'},
});
