import {type Ref, useRef, useState} from 'react';
import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Bobbing} from '@/app/components/Bobbing';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {DataTriangleDown, DataTriangleYellow, LightBlack} from '@/app/img';
import {getBubbleGuideKeys, hideBubbleGuide} from '@/app/services/guide/BubbleGuideStore';

export interface BubbleGuideHandle {
  /** Shows the bubble unless it was hidden for good. */
  showGuide(): Promise<void>;
  /** Hides the bubble for good. */
  hideGuide(): void;
  readonly isGuideShowed: boolean;
}

interface BubbleGuideProps {
  /** Identifies the bubble in the storage. A bubble without a key never shows. */
  guideKey?: string;
  content?: string;
  /** Shows the arrow on top, pointing up. */
  isShowTop?: boolean;
  /** The distance of the arrow from the left edge, or, if 0 or less, from the right edge. */
  arrowOffset?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<BubbleGuideHandle>;
}

/** A hint beside a control. It shows until the user presses the hint or uses the control. */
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
    <Bobbing style={[styles.layer, style]}>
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
