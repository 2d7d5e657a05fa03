import {useEffect} from 'react';
import {Image, type StyleProp, StyleSheet, Text, TextInput, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ReturnBlack, SamllSearch} from '@/app/img';
import {isBrowser, osName} from '@/app/platform/os';
import {pop, setStatusBar} from '@/app/router';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP} from './pageMetrics';
import {TouchButton} from './TouchButton';

interface SearchBarProps {
  /** The button on the right starts the search instead of closing the page, and iOS also shows a back arrow. */
  showBackArrow?: boolean;
  onSearchBtnClicked?: () => void;
  /** Called with the trimmed text, and with an empty one when the user cancels. */
  onTextChange?: (text: string) => void;
  onSubmitEditing?: () => void;
  autoFocus?: boolean;
  placeholder?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

export function SearchBar(props: SearchBarProps) {
  const {showBackArrow, onSearchBtnClicked, onTextChange, onSubmitEditing, autoFocus, containerStyle} = props;
  useEffect(() => setStatusBar({isDark: true}), []);

  const leave = () => {
    onTextChange?.('');
    pop();
  };
  return (
    <View style={[styles.bar, containerStyle]}>
      {showBackArrow && osName === 'ios' && (
        <TouchButton changeOpacity accessibilityLabel="返回" onPress={() => pop()} style={styles.back}>
          <Image source={ReturnBlack} style={styles.arrow} />
        </TouchButton>
      )}
      <View style={styles.box}>
        <TouchButton
          changeOpacity
          accessibilityLabel="开始搜索"
          hitSlop={7}
          onPress={() => onSearchBtnClicked?.()}
          style={styles.icon}
        >
          <Image source={SamllSearch} />
        </TouchButton>
        <TextInput
          autoFocus={autoFocus}
          placeholder={props.placeholder || '咦？你是要找啥来着'}
          placeholderTextColor={Colors.text94}
          selectionColor={Colors.mainColor}
          underlineColorAndroid="transparent"
          returnKeyType="search"
          clearButtonMode="while-editing"
          // with spaces at either end, the search would find nothing, or everything
          onChangeText={typed => onTextChange?.(typed.trim())}
          onSubmitEditing={() => onSubmitEditing?.()}
          style={styles.input}
        />
      </View>
      <TouchButton
        changeOpacity
        onPress={() => (showBackArrow ? onSearchBtnClicked?.() : leave())}
        style={styles.button}
      >
        <Text style={styles.text}>{showBackArrow ? '搜索' : '取消'}</Text>
      </TouchButton>
    </View>
  );
}

const AREA = 44;

const styles = StyleSheet.create({
  bar: {
    height: NAV_BAR_HEIGHT,
    paddingTop: lowAndroid ? 0 : NAV_BAR_PADDING_TOP,
    paddingLeft: 15,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Colors.white,
  },
  back: {height: AREA, width: 30, marginLeft: -5, justifyContent: 'center', paddingLeft: 5},
  arrow: {width: 9.5, height: 17},
  box: {
    flex: 1,
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 15,
    backgroundColor: Colors.bgF2,
  },
  icon: {height: 30, paddingLeft: 10, paddingRight: 6, justifyContent: 'center'},
  input: {
    flex: 1,
    minWidth: 0,
    height: 30,
    paddingVertical: 0,
    paddingLeft: 0,
    paddingRight: 10,
    fontSize: Sizes.font14,
    color: Colors.mainTextColor,
    ...(isBrowser ? ({outlineStyle: 'none'} as object) : {}),
  },
  button: {height: AREA, justifyContent: 'center', paddingHorizontal: 14},
  text: {fontSize: Sizes.font17, color: Colors.mainTextColor},
});
