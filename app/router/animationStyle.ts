import type {StackCardInterpolationProps} from '@react-navigation/stack';
import {Animated, Easing} from 'react-native';
import {isBrowser} from '@/app/platform/os';

interface SceneTransition {
  layout: {initWidth: number; initHeight: number};
  /** Counts the scenes: at a scene's own index it stands still. */
  position: Animated.AnimatedInterpolation<number> | Animated.AnimatedSubtraction<number>;
  scene: {index: number; navigationState: {direction?: string}};
}

/** A scene comes in from the side, or from below, and stays where it is when the next one covers it. */
export function animationStyle({layout, position, scene}: SceneTransition) {
  const {index, navigationState} = scene;
  const direction = navigationState.direction ?? 'horizontal';
  const inputRange = [index - 1, index, index + 1];
  const from = (outputRange: number[]) => position.interpolate({inputRange, outputRange});
  return {
    transform: [
      {scale: from([1, 1, 1])},
      {translateX: direction === 'horizontal' ? from([layout.initWidth, 0, 0]) : 0},
      {translateY: direction === 'vertical' ? from([layout.initHeight, 0, 0]) : 0},
    ],
  };
}

const SLIDE = 300;

/** Until when a scene has come in, with the moment that it takes to begin. */
export const COMES_IN = SLIDE + 50;

const slide = {animation: 'timing', config: {duration: SLIDE, easing: Easing.out(Easing.cubic)}} as const;
export const transitionSpec = {open: slide, close: slide};

// A browser halts a motion that our script draws while the scene's code comes in. It takes the places at once, and
// moves from one to the next itself.
const moving = isBrowser
  ? {
      transitionProperty: 'transform, opacity',
      transitionDuration: `${SLIDE}ms`,
      transitionTimingFunction: 'cubic-bezier(0.215, 0.61, 0.355, 1)',
    }
  : {};
function placeOf({current: {progress}, closing}: StackCardInterpolationProps) {
  if (!isBrowser) return progress;
  const hasCome = progress.interpolate({inputRange: [0, 0.01, 1], outputRange: [0, 1, 1]});
  // one frame later, when what it covers is there again
  const hasBegun = progress.interpolate({inputRange: [0, 0.99, 1], outputRange: [1, 1, 0]});
  return Animated.subtract(hasCome, Animated.multiply(closing, hasBegun));
}

/**
 * The same for the stack's cards. What a card covers fades under a shade that comes with it: with an opacity of its own
 * Android would draw it into one picture, and crash where it holds a long article.
 */
export const cardStyle = (direction: 'horizontal' | 'vertical') => (card: StackCardInterpolationProps) => {
  const {width, height} = card.layouts.screen;
  const position = placeOf(card);
  const style = animationStyle({
    layout: {initWidth: width, initHeight: height},
    position,
    scene: {index: 1, navigationState: {direction}},
  });
  const opacity = position.interpolate({inputRange: [0, 1], outputRange: [0, 0.15]});
  return {cardStyle: {...style, ...moving}, overlayStyle: {opacity, ...moving}};
};
