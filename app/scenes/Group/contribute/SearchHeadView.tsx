import {useEffect} from 'react';
import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {InputField} from '@/app/components/form/InputField';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SmallSearch} from '@/app/img';
import {pop, setStatusBar} from '@/app/router';

interface SearchHeadViewProps {
  placeholder?: string;
  containerStyle?: StyleProp<ViewStyle>;
  /** Called with the text after every change. */
  callbackDate?: (text: string) => void;
  /** Called for the search key of the keyboard. */
  onSubmitEditing?: () => void;
  rightBtnText?: string;
  /** Replaces the default action, which clears the text and closes the page. */
  onRightBtnPressed?: () => void;
}

export function SearchHeadView({placeholder = '', containerStyle, callbackDate, ...props}: SearchHeadViewProps) {
  const {onSubmitEditing, rightBtnText = '取消', onRightBtnPressed} = props;
  useEffect(() => setStatusBar({isDark: true}), []);
  const leave = () => {
    callbackDate?.('');
    pop();
  };
  return (
    <View style={[styles.head, containerStyle]}>
      <View style={styles.row}>
        <View style={styles.box}>
          <Image source={SmallSearch} style={styles.icon} />
          <InputField
            autoFocus
            placeholder={placeholder}
            returnKeyType="search"
            editCallback={callbackDate}
            onSubmitEditing={() => onSubmitEditing?.()}
            containerStyle={styles.field}
            inputStyle={styles.input}
          />
        </View>
        <TouchButton changeOpacity onPress={() => (onRightBtnPressed ?? leave)()} style={styles.button}>
          <Text style={styles.text}>{rightBtnText}</Text>
        </TouchButton>
      </View>
      <Divider />
    </View>
  );
}

const styles = StyleSheet.create({
  head: {height: NAV_BAR_HEIGHT, paddingTop: lowAndroid ? 0 : NAV_BAR_PADDING_TOP, backgroundColor: Colors.text81f0},
  row: {flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 15},
  box: {
    flex: 1,
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 10,
    borderRadius: 4,
    backgroundColor: Colors.white,
  },
  icon: {width: 12, height: 12},
  field: {flex: 1, minHeight: 30, borderWidth: 0, backgroundColor: Colors.trans},
  input: {paddingHorizontal: 8},
  button: {height: 44, justifyContent: 'center', paddingHorizontal: 14},
  text: {fontSize: Sizes.font17, color: Colors.white},
});
