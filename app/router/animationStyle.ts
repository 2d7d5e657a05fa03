import type {StackCardInterpolationProps} from '@react-navigation/stack';
import {Animated, Easing} from 'react-native';
import {isBrowser} from '@/app/platform/os';

interface SceneTransition {
  layout: {initWidth: number; initHeight: number};
  /**
   * The index of the scene in front, or a fraction during an animation. A scene is in place when this equals its own
   * index.
   */
  position: Animated.AnimatedInterpolation<number> | Animated.AnimatedSubtraction<number>;
  scene: {index: number; navigationState: {direction?: string}};
}

/** Slides a scene in from the side or from below. It stays in place when the next one covers it. */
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

/** Milliseconds until a scene has slid in, including the moment before it starts to move. */
export const TRANSITION_TIME = SLIDE + 50;

const slide = {animation: 'timing', config: {duration: SLIDE, easing: Easing.out(Easing.cubic)}} as const;
export const transitionSpec = {open: slide, close: slide};

// In a browser, an animation that runs in JavaScript would halt while the scene's code loads. So each card gets its
// final position at once, and a CSS transition animates the movement.
const moving = isBrowser
  ? {
      transitionProperty: 'transform, opacity',
      transitionDuration: `${SLIDE}ms`,
      transitionTimingFunction: 'cubic-bezier(0.215, 0.61, 0.355, 1)',
    }
  : {};
function positionOf({current: {progress}, closing}: StackCardInterpolationProps) {
  if (!isBrowser) return progress;
  const hasOpened = progress.interpolate({inputRange: [0, 0.01, 1], outputRange: [0, 1, 1]});
  // closing starts one frame later, when the scene below is visible again
  const hasBegunToClose = progress.interpolate({inputRange: [0, 0.99, 1], outputRange: [1, 1, 0]});
  return Animated.subtract(hasOpened, Animated.multiply(closing, hasBegunToClose));
}

/**
 * Like `animationStyle`, for the cards of the stack. A dark layer above a covered card dims it. If the card had an
 * opacity of its own, Android would render it into one bitmap, and crash if it contains a long article.
 */
export const cardStyle = (direction: 'horizontal' | 'vertical') => (card: StackCardInterpolationProps) => {
  const {width, height} = card.layouts.screen;
  const position = positionOf(card);
  const style = animationStyle({
    layout: {initWidth: width, initHeight: height},
    position,
    scene: {index: 1, navigationState: {direction}},
  });
  const opacity = position.interpolate({inputRange: [0, 1], outputRange: [0, 0.15]});
  return {cardStyle: {...style, ...moving}, overlayStyle: {opacity, ...moving}};
};
