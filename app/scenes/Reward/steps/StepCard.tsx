import type {ReactNode} from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import {hideGuide} from '@/app/components/overlays/DialogManager';
import {CloseControl} from '@/app/components/overlays/guidance/CloseControl';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {RewardCancel} from '@/app/img';

interface StepCardProps {
  picture?: ImageSourcePropType;
  pictureStyle?: StyleProp<ImageStyle>;
  title?: string;
  text?: string;
  children?: ReactNode;
  /** Shown at the bottom. */
  button?: ReactNode;
  /** An overlay above everything except the close button, such as a spinner. */
  cover?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The common layout of the payment steps: a title, the content, one button, and a close button. */
export const StepCard = ({picture, pictureStyle, title, text, children, button, cover, style}: StepCardProps) => (
  <View style={[styles.card, style]}>
    {picture !== undefined && <Image source={picture} resizeMode="contain" style={pictureStyle} />}
    {title !== undefined && <Text style={styles.title}>{title}</Text>}
    {text !== undefined && <Text style={[styles.text, title === undefined && styles.alone]}>{text}</Text>}
    {(children || button) && <View style={styles.middle}>{children}</View>}
    {button}
    {cover}
    <CloseControl picture={RewardCancel} onPress={hideGuide} style={styles.close} />
  </View>
);

interface StepButtonProps {
  label: string;
  onPress: (button: TouchButtonHandle) => void;
}

/** The main action of a step. */
export const StepButton = ({label, onPress}: StepButtonProps) => (
  <TouchButton changeOpacity onPress={onPress} style={styles.button}>
    <Text style={styles.label}>{label}</Text>
  </TouchButton>
);

/** A secondary action of a step, for example to request a new code. */
export const StepLink = ({label, onPress}: {label: string; onPress: () => void}) => (
  <TouchButton changeOpacity hitSlop={8} onPress={() => onPress()} style={styles.linkBox}>
    <Text style={styles.link}>{label}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  card: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: 28,
    paddingBottom: 24,
    paddingHorizontal: 20,
    backgroundColor: Colors.white,
  },
  title: {
    fontSize: Sizes.font17,
    lineHeight: 24,
    fontWeight: 'bold',
    textAlign: 'center',
    color: Colors.mainTextColor,
  },
  text: {marginTop: 6, fontSize: Sizes.font13, lineHeight: 20, textAlign: 'center', color: Colors.text75},
  alone: {marginTop: 16, fontSize: Sizes.font15, lineHeight: 24, color: Colors.mainTextColor},
  middle: {flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center'},
  button: {
    width: 220,
    minHeight: 42,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  label: {fontSize: Sizes.font15, color: Colors.white},
  linkBox: {minHeight: 32, justifyContent: 'center'},
  link: {fontSize: Sizes.font13, color: Colors.mainColor},
  // above `cover`, so that the card can be closed while a request runs
  close: {position: 'absolute', top: 0, right: 0, padding: 12, zIndex: 1700},
});
