import {Image} from 'expo-image';
import {useRef, useState} from 'react';
import {Animated, StyleSheet, View, type ViewStyle} from 'react-native';
import {Gesture, GestureDetector} from 'react-native-gesture-handler';
import {DefaultArticleBg} from '@/app/img';
import {isBrowser} from '@/app/platform/os';
import {prefetchPictures} from '@/app/platform/prefetchPictures';
import {secureUrl} from '@/app/platform/webUrl';
import {drag, fittedSize, magnify, NO_ZOOM, type Size, type Zoom} from './imageZoom';
import {LoadingView} from './lists/LoadingView';
import {PAGE_HEIGHT, PAGE_WIDTH} from './pageMetrics';

prefetchPictures(DefaultArticleBg);

interface ImageViewerProps {
  imageUrls: {url: string}[];
  /** The position of the picture that is shown first. */
  index?: number;
  onClick: () => void;
}

const PAGE: Size = {width: PAGE_WIDTH, height: PAGE_HEIGHT};
const TURN_DISTANCE = PAGE_WIDTH / 4;
const TURN_SPEED = 600;
const WHEEL_SPEED = 0.002;

/** Shows pictures side by side: drag to change the picture, pinch or use the wheel to zoom, tap to close. */
export function ImageViewer({imageUrls, index = 0, onClick}: ImageViewerProps) {
  const [current, setCurrent] = useState(index);
  const [strip] = useState(() => new Animated.Value(-PAGE_WIDTH * index));
  const [shown] = useState(() => ({scale: new Animated.Value(1), x: new Animated.Value(0), y: new Animated.Value(0)}));
  const zoom = useRef(NO_ZOOM);
  const start = useRef(NO_ZOOM);
  const sizes = useRef<Record<number, Size>>({});

  const fitted = () => sizes.current[current] ?? PAGE;
  const begin = () => {
    start.current = zoom.current;
  };
  function apply(next: Zoom) {
    zoom.current = next;
    shown.scale.setValue(next.scale);
    shown.x.setValue(next.x);
    shown.y.setValue(next.y);
  }

  function turnPage(step: number) {
    const next = Math.min(Math.max(current + step, 0), imageUrls.length - 1);
    Animated.timing(strip, {toValue: -PAGE_WIDTH * next, duration: 200, useNativeDriver: !isBrowser}).start();
    if (next === current) return;
    apply(NO_ZOOM);
    setCurrent(next);
  }

  const pan = Gesture.Pan()
    .maxPointers(1)
    .onStart(begin)
    .onUpdate(({translationX, translationY}) => {
      const moved = drag(start.current, {x: translationX, y: translationY}, fitted(), PAGE);
      apply(moved.zoom);
      strip.setValue(-PAGE_WIDTH * current + moved.rest);
    })
    .onEnd(({translationX, translationY, velocityX}) => {
      const {rest} = drag(start.current, {x: translationX, y: translationY}, fitted(), PAGE);
      const isFar = Math.abs(rest) > TURN_DISTANCE || (rest * velocityX > 0 && Math.abs(velocityX) > TURN_SPEED);
      turnPage(isFar ? -Math.sign(rest) : 0);
    });
  const pinch = Gesture.Pinch()
    .onStart(begin)
    .onUpdate(({scale, focalX, focalY}) =>
      apply(magnify(start.current, scale, fromMiddle(focalX, focalY), fitted(), PAGE)),
    );
  const tap = Gesture.Tap().maxDistance(10).onEnd(onClick);
  const gesture = Gesture.Simultaneous(pan.runOnJS(true), pinch.runOnJS(true), tap.runOnJS(true));

  const wheel = ({deltaY, nativeEvent}: any) => {
    const point = fromMiddle(nativeEvent.offsetX, nativeEvent.offsetY);
    apply(magnify(zoom.current, Math.exp(-deltaY * WHEEL_SPEED), point, fitted(), PAGE));
  };

  return (
    <GestureDetector gesture={gesture}>
      <View style={styles.page} {...({onWheel: wheel} as object)}>
        {/* without `pointerEvents="none"`, a mouse would drag the picture out of the page as a file */}
        <Animated.View pointerEvents="none" style={[styles.strip, {transform: [{translateX: strip}]}]}>
          {imageUrls.map(({url}, position) => (
            <View key={position} style={[styles.frame, {left: PAGE_WIDTH * position}]}>
              {Math.abs(position - current) <= 1 && (
                <Animated.View style={position === current && transformOf(shown)}>
                  <Picture
                    url={url}
                    onSize={size => {
                      sizes.current[position] = fittedSize(size, PAGE);
                    }}
                  />
                </Animated.View>
              )}
            </View>
          ))}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const fromMiddle = (x: number, y: number) => ({x: x - PAGE_WIDTH / 2, y: y - PAGE_HEIGHT / 2});

const transformOf = ({scale, x, y}: Record<keyof Zoom, Animated.Value>) => ({
  transform: [{translateX: x}, {translateY: y}, {scale}],
});

function Picture({url, onSize}: {url: string; onSize: (size: Size) => void}) {
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(url ? 'loading' : 'failed');
  return (
    <View style={styles.picture}>
      <Image
        source={state === 'failed' ? (DefaultArticleBg as number) : {uri: secureUrl(url)}}
        contentFit="contain"
        style={styles.picture}
        onLoad={({source}) => {
          onSize(source);
          setState(old => (old === 'failed' ? old : 'loaded'));
        }}
        onError={() => setState('failed')}
      />
      {state === 'loading' && <LoadingView style={styles.loading} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {...PAGE, overflow: 'hidden', userSelect: 'none', touchAction: 'none'} as ViewStyle,
  strip: {...PAGE},
  frame: {...PAGE, position: 'absolute', top: 0},
  picture: {...PAGE},
  loading: {position: 'absolute', top: 0, left: 0, height: PAGE_HEIGHT},
});
