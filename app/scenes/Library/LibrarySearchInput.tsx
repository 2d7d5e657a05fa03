import {useRef, useState} from 'react';
import {Image, StyleSheet, TextInput, View} from 'react-native';
import {noOutline} from '@/app/components/form/fieldStyles';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Cancel, LibrarySearch} from '@/app/img';

interface LibrarySearchInputProps {
  placeholder?: string;
  onChangeText: (text: string, cleared?: boolean) => void;
  onSubmitEditing: (value: string, isEmpty: boolean) => void;
}

/** Centres its placeholder while it is empty and not focused. */
export function LibrarySearchInput({placeholder, onChangeText, onSubmitEditing}: LibrarySearchInputProps) {
  const [value, setValue] = useState('');
  const [isFocused, setFocused] = useState(false);
  const field = useRef<TextInput>(null);
  const showDefaultStyle = !isFocused && !value;

  const type = (text: string) => {
    setValue(text);
    onChangeText(text);
  };
  const clear = () => {
    field.current?.blur();
    setValue('');
    onChangeText('', true);
  };
  const submit = () => onSubmitEditing(value, !value);
  const search = () => {
    if (showDefaultStyle) return field.current?.focus();
    submit();
    field.current?.blur();
  };
  return (
    <View style={[styles.row, showDefaultStyle && styles.middle]}>
      <TouchButton changeOpacity accessibilityLabel="开始搜索" hitSlop={8} onPress={search} style={styles.button}>
        <Image source={LibrarySearch} style={styles.glass} />
      </TouchButton>
      <TextInput
        ref={field}
        value={value}
        placeholder={placeholder}
        placeholderTextColor={Colors.text96}
        selectionColor={Colors.mainColor}
        underlineColorAndroid="transparent"
        returnKeyType="search"
        onChangeText={type}
        onSubmitEditing={submit}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.input, !showDefaultStyle && styles.wide]}
      />
      {Boolean(value) && (
        <TouchButton changeOpacity accessibilityLabel="清空" hitSlop={8} onPress={clear} style={styles.button}>
          <Image source={Cancel} style={styles.glass} />
        </TouchButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center'},
  middle: {justifyContent: 'center'},
  button: {height: 28, justifyContent: 'center', paddingHorizontal: 6},
  glass: {width: 14, height: 14},
  input: {
    minWidth: 180,
    height: 28,
    paddingVertical: 0,
    paddingHorizontal: 0,
    fontSize: Sizes.font13,
    color: Colors.text96,
    ...noOutline,
  },
  wide: {flex: 1, minWidth: 0},
});
