import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {InputField, type InputFieldProps} from '@/app/components/form/InputField';
import {Colors, Sizes} from '@/app/constants/Theme';
import {plainFieldStyle} from './GroupFormLayout';

/** An input with its number of characters beside it, or below it if `multiline` is set. */
export function CountedField(props: InputFieldProps) {
  const {multiline} = props;
  const [count, setCount] = useState(String(props.input?.value ?? '').length);
  return (
    <View style={[styles.box, multiline && styles.column]}>
      <InputField
        autoFocus
        showClearImg={!multiline}
        {...props}
        editCallback={text => setCount(text.length)}
        containerStyle={[plainFieldStyle, multiline ? styles.lines : styles.line]}
      />
      <Text style={[styles.count, multiline && styles.under]}>{count}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {flexDirection: 'row', alignItems: 'center', paddingRight: 15, backgroundColor: Colors.white},
  column: {flexDirection: 'column', alignItems: 'stretch', paddingRight: 0},
  line: {flex: 1},
  lines: {height: 146},
  count: {minWidth: 28, textAlign: 'right', fontSize: Sizes.font13, color: Colors.text96},
  under: {paddingRight: 15, paddingBottom: 10},
});
