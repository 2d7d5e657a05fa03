import {useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ReviewStarNor, ReviewStarSel} from '@/app/img';

interface StarRatingInputProps {
  /** The initial number of stars. A change of this prop replaces the user's choice. */
  star?: number;
  label?: string;
  /** The meaning of the chosen number of stars. */
  desc?: string;
  disable?: boolean;
  callback?: (star: number) => void;
  heightCallback?: (height: number) => void;
}

const STARS = [1, 2, 3, 4, 5];

export function StarRatingInput({star = 0, label, desc, disable, callback, heightCallback}: StarRatingInputProps) {
  const [score, setScore] = useState(star);
  const latest = useRef(callback);
  useEffect(() => {
    latest.current = callback;
  });
  useEffect(() => {
    if (!star) return;
    setScore(star);
    latest.current?.(star);
  }, [star]);

  const choose = (index: number) => {
    setScore(index);
    callback?.(index);
  };
  return (
    <View style={styles.block}>
      {Boolean(label) && <Text style={styles.label}>{label}</Text>}
      <View style={styles.stars}>
        {STARS.map(index => (
          <TouchButton
            key={index}
            changeOpacity={!disable}
            accessibilityRole="radio"
            accessibilityLabel={`${index}星`}
            aria-disabled={disable}
            aria-checked={index === score}
            onPress={disable ? undefined : () => choose(index)}
          >
            <Image source={index <= score ? ReviewStarSel : ReviewStarNor} />
          </TouchButton>
        ))}
      </View>
      {Boolean(desc) && <Text style={styles.desc}>{desc}</Text>}
      <Divider style={styles.divider} />
      <View onLayout={({nativeEvent}) => heightCallback?.(nativeEvent.layout.y)} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: {alignItems: 'center', paddingTop: 18, backgroundColor: Colors.white},
  label: {fontSize: Sizes.font14, color: Colors.text75},
  stars: {flexDirection: 'row', gap: 8, marginTop: 12},
  desc: {marginTop: 10, marginHorizontal: 15, textAlign: 'center', fontSize: Sizes.font13, color: Colors.text75},
  divider: {alignSelf: 'stretch', marginTop: 16, marginHorizontal: 15},
});
