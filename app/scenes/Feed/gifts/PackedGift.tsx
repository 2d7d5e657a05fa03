import {useEffect, useState} from 'react';
import {Animated, type ImageSourcePropType, StyleSheet} from 'react-native';
import {Adornment, GiftboxCover, GiftboxInside, GiftboxOutside} from '@/app/img';
import {isBrowser} from '@/app/platform/os';

const STAGE = 300;

const stages = {
  animatedValue: 5,
  animatedGiftValue: 1,
  animationCoverValue: 1,
  animatedBgValue: 1.5,
  animatedBoxValue: 0.9,
};
type Stage = keyof typeof stages;
const inOrder = Object.keys(stages) as Stage[];

export type PackingAnimation = ReturnType<typeof usePackingAnimation>;

/** The stages of the animation: the box appears, the gift falls in, the lid closes, light flares up, all spins away. */
export function usePackingAnimation() {
  const [values] = useState(
    () => Object.fromEntries(inOrder.map(stage => [stage, new Animated.Value(0)])) as Record<Stage, Animated.Value>,
  );
  const [run] = useState(() =>
    Animated.sequence(
      inOrder.map(stage =>
        Animated.timing(values[stage], {toValue: stages[stage], duration: STAGE, useNativeDriver: !isBrowser}),
      ),
    ),
  );
  useEffect(() => () => run.stop(), [run]);
  return {
    ...values,
    play: (onEnd: () => void) => run.start(onEnd),
    /** The style of the whole page, which shrinks in the last stage. */
    leaving: {transform: [{scale: between(values.animatedBoxValue, [0, 1], [1, 0])}]},
  };
}

const between = (value: Animated.Value, inputRange: number[], outputRange: number[]) =>
  value.interpolate({inputRange, outputRange});
const appearing = (value: Animated.Value) =>
  value.interpolate({inputRange: [0, 1], outputRange: [0, 1], extrapolate: 'clamp'});
const falling = (value: Animated.Value, ...way: [from: number, to: number]) => ({
  transform: [{translateY: between(value, [0, 1], way)}],
});

export function PackedGift({picture, packing}: {picture?: ImageSourcePropType; packing: PackingAnimation}) {
  const {animatedValue, animatedGiftValue, animationCoverValue, animatedBgValue, animatedBoxValue} = packing;
  const rotate = animatedBoxValue.interpolate({inputRange: [0, 1], outputRange: ['0deg', '540deg']});
  const flare = between(animatedBgValue, [0, 1, 1.2], [0, 1.3, 1.1]);
  return (
    <Animated.View style={[styles.box, {transform: [{rotate}]}]}>
      <Animated.Image
        source={Adornment}
        style={[styles.layer, styles.rays, {opacity: appearing(animatedBgValue), transform: [{scale: flare}]}]}
      />
      <Animated.Image
        source={GiftboxInside}
        style={[styles.layer, {opacity: appearing(animatedValue)}, falling(animatedValue, 0, 21.5)]}
      />
      <Animated.Image
        source={picture}
        style={[styles.layer, {opacity: appearing(animatedGiftValue)}, falling(animatedGiftValue, 0, 100)]}
      />
      <Animated.Image source={GiftboxOutside} style={[styles.layer, falling(animatedValue, 21.5, 43)]} />
      <Animated.Image
        source={GiftboxCover}
        style={[styles.layer, {opacity: appearing(animationCoverValue)}, falling(animationCoverValue, 0, 86.5)]}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: {width: 300, height: 300, alignItems: 'center'},
  layer: {position: 'absolute', top: 0},
  rays: {top: 21.5},
});
