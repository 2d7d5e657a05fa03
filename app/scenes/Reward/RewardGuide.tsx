import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AppreciatePic, DetailsWindowIllustration} from '@/app/img';

/** Explains once that readers can reward articles. Its button scrolls to the gifts. */
export const RewardGuide = ({scrollToLike}: {scrollToLike?: () => void}) => (
  <View style={styles.box}>
    <View style={styles.card}>
      <Text style={styles.text}>{'可以给喜欢的文章赞赏，给予作者鼓励\n你的文章也会受到他人的赞赏哟'}</Text>
      <Image source={AppreciatePic} />
      <TouchButton changeOpacity style={styles.button} onPress={scrollToLike && (() => scrollToLike())}>
        <Text style={styles.label}>立即体验</Text>
      </TouchButton>
    </View>
    <Image source={DetailsWindowIllustration} style={styles.illustration} />
  </View>
);

const styles = StyleSheet.create({
  box: {flex: 1, alignItems: 'center', justifyContent: 'flex-end'},
  illustration: {position: 'absolute', top: 0},
  card: {
    alignSelf: 'stretch',
    alignItems: 'center',
    gap: 18,
    paddingTop: 90,
    paddingBottom: 24,
    borderRadius: 6,
    backgroundColor: Colors.white,
  },
  text: {textAlign: 'center', fontSize: Sizes.font14, lineHeight: 22, color: Colors.mainTextColor},
  button: {
    width: 125,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  label: {fontSize: Sizes.font16, color: Colors.white},
});
