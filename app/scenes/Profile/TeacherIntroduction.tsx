import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnUp, Spread} from '@/app/img';

interface TeacherIntroductionProps {
  text?: string;
  /** Whether the user's record has loaded. */
  isLoaded: boolean;
  onCollapse: () => void;
}

export const NO_INTRODUCTION = '这个人什么也没留下';
const FEW = 2;

export function TeacherIntroduction({text, isLoaded, onCollapse}: TeacherIntroductionProps) {
  const [numberOfLines, setLines] = useState(FEW);
  const toggle = () => {
    setLines(numberOfLines ? 0 : FEW);
    if (!numberOfLines) onCollapse();
  };
  return (
    <View style={styles.block}>
      <Text style={styles.title}>教师简介：</Text>
      <Text numberOfLines={numberOfLines} style={styles.text}>
        {text || (isLoaded && NO_INTRODUCTION)}
      </Text>
      <TouchButton changeOpacity onPress={toggle} buttonStyle={styles.toggle} style={styles.inToggle}>
        <Text style={styles.link}>{numberOfLines ? '展开' : '收起'}</Text>
        <Image source={numberOfLines ? Spread : ColumnUp} />
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  block: {padding: 15, paddingBottom: 4, backgroundColor: Colors.white},
  title: {fontSize: Sizes.font14, lineHeight: 20, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {marginTop: 6, fontSize: Sizes.font14, lineHeight: 22, color: Colors.text75},
  toggle: {alignSelf: 'flex-end'},
  inToggle: {minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 20},
  link: {fontSize: Sizes.font13, color: Colors.mainColor},
});
