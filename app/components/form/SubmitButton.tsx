import {type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {type AnalyticsPayload, TouchButton} from '../TouchButton';

interface SubmitButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  analPayload?: AnalyticsPayload;
  style?: StyleProp<ViewStyle>;
}

export const SubmitButton = ({label, onPress, disabled, analPayload, style}: SubmitButtonProps) => (
  <TouchButton
    changeOpacity
    disabled={disabled}
    onPress={() => onPress()}
    analPayload={analPayload}
    style={[styles.button, disabled && styles.resting, style]}
  >
    <Text style={[styles.label, disabled && styles.labelResting]}>{label}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  button: {
    minHeight: 46,
    marginTop: 12,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  resting: {backgroundColor: Colors.disableBtnBg},
  label: {fontSize: Sizes.font16, color: Colors.white},
  labelResting: {color: Colors.textWhiteDisable},
});
