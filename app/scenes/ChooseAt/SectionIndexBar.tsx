import {useState} from 'react';
import {type GestureResponderEvent, Image, StyleSheet, Text, View} from 'react-native';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {GreySearch, GreySearchWhite} from '@/app/img';

interface SectionIndexBarProps {
  /** The sections of the list; the first one is the search. */
  names: readonly string[];
  /** Index of the section that the list shows. */
  current: number;
  onChoose: (index: number) => void;
}

const AREA = PAGE_HEIGHT - NAV_BAR_HEIGHT;
/** Height of an entry: the search, 26 letters and "#" must fit. */
const ENTRY = Math.min(AREA / 28, 24);
const DOT = Math.min(ENTRY - 2, 18);

/** Index of the entry at this position; undefined above the first one and below the last one. */
export function entryIndexAt(pageY: number, count: number): number | undefined {
  const index = Math.floor((pageY - NAV_BAR_HEIGHT - (AREA - count * ENTRY) / 2) / ENTRY);
  return index >= 0 && index < count ? index : undefined;
}

/**
 * Letters at the edge of the screen: touching one scrolls the list. Hidden from screen readers, which read the list.
 */
export function SectionIndexBar({names, current, onChoose}: SectionIndexBarProps) {
  const [isTouched, setTouched] = useState(false);
  const [chosen, setChosen] = useState<number>();

  const follow = ({nativeEvent}: GestureResponderEvent) => {
    setTouched(true);
    const index = entryIndexAt(nativeEvent.pageY, names.length);
    if (index === undefined || index === current || index === chosen) return;
    setChosen(index);
    onChoose(index);
  };
  const leave = () => {
    setTouched(false);
    setChosen(undefined);
  };
  return (
    <>
      <View
        testID="letters"
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        onStartShouldSetResponder={() => names.length > 0}
        onMoveShouldSetResponder={() => names.length > 0}
        onResponderGrant={follow}
        onResponderMove={follow}
        onResponderRelease={leave}
        onResponderTerminate={leave}
        style={[styles.bar, isTouched && styles.touched]}
      >
        {names.map((name, index) => (
          <View key={name} style={styles.entry}>
            <View style={[styles.dot, index === current && styles.current]}>
              {index === 0 ? (
                <Image source={index === current ? GreySearchWhite : GreySearch} style={styles.icon} />
              ) : (
                <Text style={[styles.letter, (index === current || isTouched) && styles.white]}>{name}</Text>
              )}
            </View>
          </View>
        ))}
      </View>
      {chosen !== undefined && (
        <View style={styles.box} pointerEvents="none">
          {chosen === 0 ? (
            <Image source={GreySearchWhite} style={styles.largeIcon} />
          ) : (
            <Text style={styles.largeLetter}>{names[chosen]}</Text>
          )}
        </View>
      )}
    </>
  );
}

const BOX = 80;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: NAV_BAR_HEIGHT,
    right: 0,
    width: 28,
    height: AREA,
    alignItems: 'center',
    justifyContent: 'center',
  },
  touched: {backgroundColor: Colors.alphaBlack024},
  entry: {height: ENTRY, justifyContent: 'center'},
  dot: {width: DOT, height: DOT, borderRadius: DOT / 2, alignItems: 'center', justifyContent: 'center'},
  current: {backgroundColor: Colors.mainColor},
  icon: {width: 10, height: 10, resizeMode: 'contain'},
  letter: {fontSize: Sizes.font11, color: Colors.text75},
  white: {color: Colors.white},
  box: {
    position: 'absolute',
    top: (PAGE_HEIGHT - BOX) / 2,
    left: (PAGE_WIDTH - BOX) / 2,
    width: BOX,
    height: BOX,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.alphaBlack05,
  },
  largeIcon: {width: 32, height: 32, resizeMode: 'contain'},
  largeLetter: {fontSize: 36, fontWeight: 'bold', color: Colors.white},
});
