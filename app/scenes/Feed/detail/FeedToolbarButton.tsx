import {useState} from 'react';
import {Animated, StyleSheet, Text} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {useMounted} from '@/app/components/useMounted';
import {Sizes} from '@/app/constants/Theme';
import * as ImageAssets from '@/app/img';

const icons = {
  like: ImageAssets.DetailLikeSel,
  unlike: ImageAssets.DetailLikeNor,
  share: ImageAssets.DetailShare,
  forward: ImageAssets.DetailRepost,
  fav: ImageAssets.BookmarkSel,
  unfav: ImageAssets.BookmarkNor,
  commentByTeacher: ImageAssets.DetailReview,
  commentByOther: ImageAssets.DetailComment,
};

interface FeedToolbarButtonProps {
  icon: keyof typeof icons;
  text: string;
  onPress: () => Promise<unknown> | unknown;
  analPayload?: AnalyticsPayload;
}

/** Ignores presses while `onPress` is running, and plays a short animation when it has ended. */
export function FeedToolbarButton({icon, text, onPress, analPayload}: FeedToolbarButtonProps) {
  const [disabled, setDisabled] = useState(false);
  const [scale] = useState(() => new Animated.Value(1));
  const isMounted = useMounted();

  async function press() {
    setDisabled(true);
    try {
      await onPress();
      const to = (toValue: number) => Animated.timing(scale, {toValue, duration: 250, useNativeDriver: true});
      if (isMounted()) Animated.sequence([to(1.3), to(1)]).start();
    } finally {
      if (isMounted()) setDisabled(false);
    }
  }

  return (
    <TouchButton
      changeOpacity
      buttonStyle={styles.area}
      style={styles.button}
      analPayload={analPayload}
      onPress={() => void (icon === 'share' ? onPress() : !disabled && press())}
    >
      <Animated.Image source={icons[icon]} style={{transform: [{scale}]}} />
      <Text style={styles.text}>{text}</Text>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  area: {flex: 1},
  button: {height: 50, alignItems: 'center', justifyContent: 'center', gap: 3},
  text: {fontSize: Sizes.font10, color: '#9197a3'},
});
