import {Animated} from 'react-native';

interface SceneTransition {
  layout: {initWidth: number; initHeight: number};
  /** Counts the scenes: at a scene's own index it stands still. */
  position: Animated.AnimatedInterpolation<number> | Animated.AnimatedAddition<number> | Animated.Value;
  scene: {index: number; navigationState: {direction?: string}};
}

/** A scene comes in from the side, or from below, and fades a little when the next one covers it. */
export function animationStyle({layout, position, scene}: SceneTransition) {
  const {index, navigationState} = scene;
  const direction = navigationState.direction ?? 'horizontal';
  const inputRange = [index - 1, index, index + 1];
  const from = (outputRange: number[]) => position.interpolate({inputRange, outputRange});
  return {
    opacity: from([1, 1, 0.5]),
    transform: [
      {scale: from([1, 1, 1])},
      {translateX: direction === 'horizontal' ? from([layout.initWidth, 0, 0]) : 0},
      {translateY: direction === 'vertical' ? from([layout.initHeight, 0, 0]) : 0},
    ],
  };
}

/** The same for the stack's cards, which know the way in and the way under the next card apart. */
export const cardStyle =
  (direction: 'horizontal' | 'vertical') =>
  ({current, next, layouts}: any) => ({
    cardStyle: animationStyle({
      layout: {initWidth: layouts.screen.width, initHeight: layouts.screen.height},
      position: next ? Animated.add(current.progress, next.progress) : current.progress,
      scene: {index: 1, navigationState: {direction}},
    }),
  });
