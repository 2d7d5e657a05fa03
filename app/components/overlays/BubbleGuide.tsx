import {type ReactNode, type Ref, useEffect, useRef, useState} from 'react';
import {Animated, Easing, Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {DataTriangleDown, DataTriangleYellow, LightBlack} from '@/app/img';
import {isBrowser} from '@/app/platform/os';
import {getBubbleGuideKeys, hideBubbleGuide} from '@/app/services/guide/BubbleGuideStore';

export interface BubbleGuideHandle {
  /** Shows the bubble unless it was hidden once. */
  showGuide(): Promise<void>;
  /** Hides the bubble for good. */
  hideGuide(): void;
  readonly isGuideShowed: boolean;
}

interface BubbleGuideProps {
  /** Without it the bubble never shows. */
  guideKey?: string;
  content?: string;
  /** The arrow stands on top and points up. */
  isShowTop?: boolean;
  /** From the left end; from the right end when 0 or less. */
  arrowOffset?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<BubbleGuideHandle>;
}

/** A hint beside a control, until the user presses it or uses the control. */
export function BubbleGuide({guideKey, content, isShowTop, arrowOffset = 0, style, ref}: BubbleGuideProps) {
  const [visible, setVisible] = useState(false);
  const isShowed = useRef(false);
  const isDone = useRef(false);

  const show = (on: boolean) => {
    isShowed.current = on;
    setVisible(on);
  };
  const hideGuide = () => {
    isDone.current = true;
    show(false);
    if (!guideKey) return;
    hideBubbleGuide(guideKey).then(isRecorded => {
      isDone.current = isRecorded;
    });
  };
  const showGuide = async () => {
    if (!guideKey) return;
    const hidden = await getBubbleGuideKeys();
    if (!isDone.current && !hidden.includes(guideKey)) show(true);
  };
  useHandle(ref, {
    showGuide,
    hideGuide,
    get isGuideShowed() {
      return isShowed.current;
    },
  });

  if (!visible) return null;
  const place =
    arrowOffset > 0 ? {marginLeft: arrowOffset} : {alignSelf: 'flex-end' as const, marginRight: -arrowOffset};
  return (
    <Bobbing style={style}>
      <TouchButton onPress={hideGuide}>
        {isShowTop && <Image source={DataTriangleYellow} style={[styles.arrow, {marginBottom: -1}, place]} />}
        <View style={styles.body}>
          <Image source={LightBlack} style={styles.light} />
          <Text style={styles.text}>{content}</Text>
        </View>
        {!isShowTop && <Image source={DataTriangleDown} style={[styles.arrow, {marginTop: -1}, place]} />}
      </TouchButton>
    </Bobbing>
  );
}

/** Sinks a little and comes back, again and again. */
function Bobbing({style, children}: {style?: StyleProp<ViewStyle>; children: ReactNode}) {
  const [bob] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const run = Animated.timing(bob, {
      toValue: 1,
      duration: 1200,
      easing: Easing.linear,
      isInteraction: false,
      useNativeDriver: !isBrowser,
    });
    const loop = Animated.loop(run);
    loop.start();
    return () => loop.stop();
  }, [bob]);
  const translateY = bob.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 6, 0]});
  return <Animated.View style={[styles.layer, {transform: [{translateY}]}, style]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', top: 0, zIndex: 1000},
  arrow: {width: 15, height: 8},
  body: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 8,
    backgroundColor: Colors.yellowD8,
  },
  light: {width: 27, height: 27, marginRight: 7},
  text: {fontSize: 12, marginTop: 3, color: Colors.black},
});
