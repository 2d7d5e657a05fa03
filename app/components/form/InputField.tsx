import {type Ref, useEffect, useRef, useState} from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {Cancel, LoginEyeBlue, LoginEyeGrey} from '@/app/img';
import {isBrowser, osName} from '@/app/platform/os';
import {TouchButton} from '../TouchButton';
import {useHandle} from '../useHandle';
import {fieldStyles} from './fieldStyles';
import {cleanInput, codeNumber, type InputType, InputTypes, truncateInsertion} from './inputText';
import type {FieldBinding} from './useForm';

export {InputTypes};

export interface InputFieldHandle {
  textInput: TextInput | null;
}

/** All other props are passed to the `TextInput` and override what `InputField` sets. */
export interface InputFieldProps extends Omit<TextInputProps, 'style'> {
  inputType?: InputType;
  input?: FieldBinding<any>;
  /** A new value replaces the current text. */
  defaultValue?: string;
  /** The field's current text, if there is no `input`. Only decides whether the clear button shows. */
  text?: string;
  showClearImg?: boolean;
  clearImage?: ImageSourcePropType;
  clearStyle?: StyleProp<ImageStyle>;
  eyeImageNor?: ImageSourcePropType;
  eyeImageSel?: ImageSourcePropType;
  eyeStyle?: StyleProp<ImageStyle>;
  /** Shows `defaultValue` even while the user types, because the owner computes it from the typed text. */
  tagInput?: boolean;
  maxCodeNumber?: number;
  editCallback?: (text: string) => void;
  searchValue?: (text: string) => void;
  getFocus?: () => void;
  loseFocus?: () => void;
  heightCallback?: (height: number) => void;
  getTarget?: (event: LayoutChangeEvent) => void;
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  ref?: Ref<InputFieldHandle>;
}

const FOCUS_DELAY = 550;

/** On Android, a hidden second field has the focus for a moment while the password is shown or hidden. */
const needsFocusHolder = osName === 'android' && !isBrowser;

/**
 * Characters allowed beyond `maxLength`: iOS also counts the letters of a Chinese word that is still being composed.
 */
const SPARE_FOR_COMPOSITION = osName === 'ios' && !isBrowser ? 30 : 0;

/** Characters allowed beyond `maxLength`: a pasted phone number has spaces and a country code, which are removed. */
const SPARE_FOR_PHONE = 10;

function spareFor({inputType, keyboardType}: Pick<InputFieldProps, 'inputType' | 'keyboardType'>) {
  if (inputType === InputTypes.PHONE) return SPARE_FOR_PHONE;
  return inputType || keyboardType ? 0 : SPARE_FOR_COMPOSITION;
}

/** A text field that removes what its `inputType` doesn't allow. */
export function InputField({
  inputType,
  input,
  defaultValue,
  text,
  showClearImg,
  clearImage = Cancel,
  clearStyle,
  eyeImageNor = LoginEyeGrey,
  eyeImageSel = LoginEyeBlue,
  eyeStyle,
  tagInput,
  maxCodeNumber,
  maxLength,
  editCallback,
  searchValue,
  getFocus,
  loseFocus,
  heightCallback,
  getTarget,
  containerStyle,
  inputStyle,
  ref,
  ...rest
}: InputFieldProps) {
  const [value, setValue] = useState(defaultValue ?? String(input?.value ?? ''));
  const [showPassword, setShowPassword] = useState(false);
  const [isFocused, setFocused] = useState(false);
  const isComposing = useRef(false);
  /** The text cut to `maxLength`, while the field still shows the longer text that the user is typing. */
  const shortenedText = useRef<string>(undefined);
  const textInput = useRef<TextInput>(null);
  const focusHolder = useRef<TextInput>(null);
  const focusTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useHandle(ref, {
    get textInput() {
      return textInput.current;
    },
  });
  useEffect(() => () => clearTimeout(focusTimer.current), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new `defaultValue` replaces the text
  useEffect(() => {
    if (defaultValue === undefined) return;
    setValue(defaultValue);
    input?.onChange(defaultValue);
  }, [defaultValue]);

  const spare = spareFor({inputType, keyboardType: rest.keyboardType});

  function change(typed: string) {
    const whole = cleanInput(typed, inputType);
    const {kept: cleaned, gone} =
      maxLength && spare ? truncateInsertion(maxLength, whole, value) : {kept: whole, gone: ''};
    shortenedText.current = gone ? cleaned : undefined;
    input?.onChange(cleaned);
    const cut = maxCodeNumber ? codeNumber(cleaned, maxCodeNumber) : cleaned;
    if (maxCodeNumber) input?.onChange(cut);
    // changing the text would end the composition of an unfinished word
    setValue(isComposing.current || /[a-z]$/i.test(gone) ? typed : cut);
    editCallback?.(cleaned);
    searchValue?.(cleaned);
  }

  function toggleEye() {
    const isTyping = textInput.current?.isFocused();
    if (isTyping) focusHolder.current?.focus();
    setShowPassword(!showPassword);
    if (isTyping) textInput.current?.focus();
  }

  const isPassword = inputType === InputTypes.PASSWORD;
  return (
    <View style={[fieldStyles.row, isFocused && styles.focused, containerStyle]}>
      <TextInput
        ref={textInput}
        value={tagInput ? (defaultValue ?? '') : value}
        maxLength={maxLength && maxLength + spare}
        secureTextEntry={isPassword && !showPassword}
        placeholderTextColor={Colors.textB4}
        selectionColor={Colors.mainColor}
        underlineColorAndroid="transparent"
        onChange={({nativeEvent}) => {
          isComposing.current = (nativeEvent as {isComposing?: boolean}).isComposing === true;
        }}
        onChangeText={change}
        onContentSizeChange={({nativeEvent}) => heightCallback?.(nativeEvent.contentSize.height)}
        onFocus={() => {
          setFocused(true);
          focusTimer.current = setTimeout(() => getFocus?.(), FOCUS_DELAY);
        }}
        onBlur={() => {
          setFocused(false);
          if (shortenedText.current !== undefined) setValue(shortenedText.current);
          loseFocus?.();
        }}
        onLayout={getTarget}
        style={[fieldStyles.text, rest.multiline && styles.lines, inputStyle]}
        {...rest}
      />
      {showClearImg && Boolean(text || input?.value) && (
        <FieldButton
          label="清除"
          image={clearImage}
          style={clearStyle}
          press={() => change('')}
          getTarget={getTarget}
        />
      )}
      {isPassword && (
        <FieldButton
          label={showPassword ? '隐藏密码' : '显示密码'}
          image={showPassword ? eyeImageSel : eyeImageNor}
          style={eyeStyle}
          press={toggleEye}
          getTarget={getTarget}
        />
      )}
      {isPassword && needsFocusHolder && <TextInput ref={focusHolder} style={styles.focusHolder} />}
    </View>
  );
}

interface FieldButtonProps {
  label: string;
  image: ImageSourcePropType;
  style: StyleProp<ImageStyle>;
  press: () => void;
  getTarget?: (event: LayoutChangeEvent) => void;
}

const FieldButton = ({label, image, style, press, getTarget}: FieldButtonProps) => (
  <TouchButton
    changeOpacity
    onPress={press}
    onLayout={getTarget}
    accessibilityLabel={label}
    // in browsers the Tab key skips this button and goes on to the next field
    tabIndex={isBrowser ? -1 : undefined}
    buttonStyle={styles.button}
    style={styles.inButton}
  >
    <Image source={image} style={style} onLayout={getTarget} />
  </TouchButton>
);

const styles = StyleSheet.create({
  focused: {borderColor: Colors.mainColor},
  lines: {paddingVertical: 12, lineHeight: 20, textAlignVertical: 'top'},
  button: {alignSelf: 'center', maxWidth: 45},
  inButton: {height: 40, paddingHorizontal: 12, alignItems: 'center', justifyContent: 'center'},
  focusHolder: {position: 'absolute', width: 0, height: 0, padding: 0},
});
