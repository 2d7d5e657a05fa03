import {Image, type ImageSourcePropType, StyleSheet, Text} from 'react-native';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface PillButtonProps {
  text: string;
  icon?: ImageSourcePropType;
  /** The button only shows a state: a press does nothing and doesn't reach the row. */
  isDone?: boolean;
  /** Grey, but can still be pressed. */
  isQuiet?: boolean;
  onPress?: (button: TouchButtonHandle) => void;
}

const nothing = () => undefined;

export const PillButton = ({text, icon, isDone, isQuiet, onPress = nothing}: PillButtonProps) => (
  <TouchButton
    changeOpacity={!isDone}
    onPress={isDone ? nothing : onPress}
    style={[styles.pill, (isDone || isQuiet) && styles.done]}
  >
    {icon && <Image source={icon} />}
    <Text style={[styles.text, (isDone || isQuiet) && styles.doneText]}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  pill: {
    minWidth: 64,
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: Colors.mainColor,
  },
  done: {borderColor: Colors.bgF2, backgroundColor: Colors.bgF2},
  text: {fontSize: Sizes.font13, color: Colors.mainColor},
  doneText: {color: Colors.text75},
});
