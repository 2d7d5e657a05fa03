import {StyleSheet, Text} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

export interface MedalRecord {
  name?: string;
  imgUrl?: string;
  desc?: string;
}

const handleShowHonor = (data: MedalRecord) =>
  showGuidance({
    guidanceType: 'AllBackground',
    data,
    modalContainerStyle: {width: PAGE_WIDTH - 70, height: PAGE_HEIGHT, backgroundColor: Colors.trans},
  });

interface MedalProps {
  medal: MedalRecord;
  isOwn: boolean;
  width?: number;
}

export const Medal = ({medal, isOwn, width = 72}: MedalProps) => (
  <TouchButton
    changeOpacity
    customAnalPayload={isOwn ? {event: '个人主页-点击勋章', code: 40301} : {event: 'Ta人主页-点击勋章', code: 50401}}
    onPress={() => handleShowHonor(medal)}
    style={[styles.medal, {width}]}
  >
    <CacheImage uri={medal.imgUrl} style={styles.picture} />
    <Text numberOfLines={1} style={styles.name}>
      {medal.name}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  medal: {alignItems: 'center', gap: 12},
  picture: {width: 60, height: 60},
  name: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
