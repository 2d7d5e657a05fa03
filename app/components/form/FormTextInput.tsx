import {useEffect} from 'react';
import {
  Image,
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';
import {RowBody, TouchRow} from '../rows/TouchRow';
import {fieldStyles} from './fieldStyles';
import type {FieldBinding} from './useForm';

export interface FormTextInputProps extends Omit<TextInputProps, 'style'> {
  /** The chosen value, which is copied into the form. */
  text?: string;
  input?: FieldBinding<any>;
  inputType?: string;
  callback?: (text: string, inputType?: string) => void;
  /** Called on a press, to show the choices. */
  dropMuneCallBack?: () => void;
  getTarget?: (event: LayoutChangeEvent) => void;
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  eyeStyle?: StyleProp<ViewStyle>;
}

/** A form field that shows a chosen value. A press shows the choices. */
export function FormTextInput({
  text,
  input,
  inputType,
  callback,
  dropMuneCallBack,
  getTarget,
  containerStyle,
  inputStyle,
  eyeStyle,
  editable = true,
  ...rest
}: FormTextInputProps) {
  // runs after each render, because the form's value can change while `text` stays the same
  useEffect(() => {
    if (input && input.value !== text) input.onChange(text);
  });

  return (
    <TouchRow
      changeOpacity
      activeOpacity={0.7}
      onPress={dropMuneCallBack && (() => dropMuneCallBack())}
      onLayout={getTarget}
      style={[fieldStyles.row, styles.row, containerStyle]}
    >
      <TextInput
        value={text ?? ''}
        editable={editable}
        placeholderTextColor={Colors.textB4}
        selectionColor={Colors.mainColor}
        underlineColorAndroid="transparent"
        onChangeText={typed => {
          input?.onChange(typed);
          callback?.(typed, inputType);
        }}
        onLayout={getTarget}
        // a press on a read-only field reaches the row, which opens the choices
        pointerEvents={editable ? 'auto' : 'none'}
        accessible={editable}
        tabIndex={editable ? 0 : -1}
        style={[fieldStyles.text, inputStyle]}
        {...rest}
      />
      <RowBody label={(!editable && (text || rest.placeholder)) || '选择'} style={[styles.arrow, eyeStyle]}>
        <Image source={ArrowRightGrey} style={styles.arrowImage} onLayout={getTarget} />
      </RowBody>
    </TouchRow>
  );
}

const styles = StyleSheet.create({
  row: {backgroundColor: Colors.bgColorF4},
  arrow: {width: 34, alignItems: 'center', justifyContent: 'center'},
  arrowImage: {width: 10, height: 10},
});
