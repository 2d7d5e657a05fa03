import type {ReactNode} from 'react';
import {
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {guidancePictures} from './GuidanceImageTypes';
import type {GuidanceContentProps} from './types';

type Layout = 'plain' | 'titled' | 'activity' | 'text';

export interface GuideCardProps {
  layout: Layout;
  picture?: ImageSourcePropType;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  text?: string;
  /** Shown below the text. */
  more?: ReactNode;
  nextText?: string;
  onPress: () => void;
}

export function GuideCard({layout, picture, title, titleStyle, text, more, nextText, onPress}: GuideCardProps) {
  const isQuiet = layout === 'activity' || Boolean(title);
  // a space beside a line break would move the line out of the centre
  const words = <Text style={isQuiet ? styles.quiet : styles.text}>{text?.replace(/ *\n */g, '\n')}</Text>;
  return (
    <View style={styles.card}>
      <View style={areas[layout]}>
        {picture !== undefined && (
          <Image source={picture} resizeMode="contain" style={layout === 'activity' && styles.low} />
        )}
        {layout === 'text' && words}
        {more}
      </View>
      {Boolean(title) && <Text style={[styles.title, layout === 'activity' && styles.large, titleStyle]}>{title}</Text>}
      {layout !== 'text' && words}
      <View style={styles.above} />
      <TouchButton changeOpacity onPress={() => onPress()} style={styles.button}>
        <Text style={styles.label}>{nextText}</Text>
      </TouchButton>
      <View style={styles.below} />
    </View>
  );
}

const wordsOf = ({title, titleStyle, guidanceText, nextText, onSure}: GuidanceContentProps) => ({
  title,
  titleStyle,
  text: guidanceText,
  nextText,
  onPress: onSure,
});

const pictureOf = ({imageType}: GuidanceContentProps) =>
  guidancePictures[imageType ?? 'PHOTO01'] ?? guidancePictures.PHOTO01;

export const PictureCard = (props: GuidanceContentProps) => (
  <GuideCard {...wordsOf(props)} layout={props.title ? 'titled' : 'plain'} picture={pictureOf(props)} />
);

export const ActivityCard = (props: GuidanceContentProps) => (
  <GuideCard {...wordsOf(props)} layout="activity" picture={pictureOf(props)} />
);

export const TextCard = (props: GuidanceContentProps) => (
  <GuideCard {...wordsOf(props)} title={undefined} layout="text" more={props.otherLinkText?.()} />
);

export const guideCardStyle: ViewStyle = {width: 305, height: 323, borderRadius: 6, overflow: 'hidden'};

const styles = StyleSheet.create({
  card: {flex: 1, alignItems: 'center', paddingHorizontal: 20, backgroundColor: Colors.white},
  low: {height: 110},
  title: {fontSize: 16, lineHeight: 20, marginBottom: 12, textAlign: 'center', color: '#4E5665'},
  large: {fontSize: 19, lineHeight: 24, marginVertical: 12},
  text: {fontSize: 16, lineHeight: 20, textAlign: 'center', color: '#384548'},
  quiet: {fontSize: 13, lineHeight: 16, textAlign: 'center', color: '#969696'},
  above: {flexGrow: 21},
  below: {flexGrow: 25},
  button: {
    width: 125,
    minHeight: 44,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2B95FE',
  },
  label: {fontSize: 16, color: Colors.white},
});

const areas = StyleSheet.create<Record<Layout, ViewStyle>>({
  plain: {height: 205, justifyContent: 'center'},
  titled: {paddingTop: 30},
  activity: {paddingTop: 50},
  text: {height: 235, paddingTop: 37, alignItems: 'center', justifyContent: 'center'},
});
