import {useEffect, useState} from 'react';
import {Animated, Easing, StyleSheet, View} from 'react-native';
import {guidePages} from './guidePages';

interface GuidePageArtProps {
  /** Index of the page that the picture belongs to. */
  index: number;
  /** Index of the visible page. */
  pageIndex: number;
}

/** The animated part of a page's picture. The animation restarts whenever its page becomes visible. */
export const GuidePageArt = ({index, pageIndex}: GuidePageArtProps) =>
  pageIndex === index ? (
    <View pointerEvents="none" style={styles.layer}>
      <MovingPicture index={index} />
    </View>
  ) : null;

const BEAT = 900;

function MovingPicture({index}: {index: number}) {
  const {image, width, height, marginTop, motion} = guidePages[index].art;
  const {translateX = 0, translateY = 0, turn = 0, scale = 1} = motion;
  const [entering] = useState(() => new Animated.Value(0));
  const [moving] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const go = (value: Animated.Value, toValue: number, duration = BEAT) =>
      Animated.timing(value, {toValue, duration, easing: Easing.inOut(Easing.quad), useNativeDriver: true});
    const movement = Animated.parallel([
      go(entering, 1, 400),
      Animated.loop(Animated.sequence([go(moving, 1), go(moving, 0)])),
    ]);
    movement.start();
    return () => movement.stop();
  }, [entering, moving]);

  const towards = (from: number, to: number) => moving.interpolate({inputRange: [0, 1], outputRange: [from, to]});
  const rotate = moving.interpolate({inputRange: [0, 1], outputRange: ['0deg', `${turn}deg`]});
  const transform = [
    {translateX: towards(0, translateX)},
    {translateY: towards(0, translateY)},
    {rotate},
    {scale: towards(1, scale)},
  ];
  return (
    <Animated.Image
      source={image}
      resizeMode="contain"
      style={{width, height, marginTop, opacity: entering, transform}}
    />
  );
}

const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
});
