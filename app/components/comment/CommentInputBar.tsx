import {type Ref, useState} from 'react';
import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {At} from '@/app/img';
import {Divider} from '../Divider';
import {CheckLabel} from '../form/CheckLabel';
import {bottomInset} from '../overlays/keyboard';
import {PAGE_HEIGHT} from '../pageMetrics';
import {TouchButton} from '../TouchButton';
import {useHandle} from '../useHandle';

export interface CommentInputBarHandle {
  /** Checks or unchecks the checkbox. */
  handleResetSelect(value: boolean): void;
  /** Shows or hides the checkbox. */
  handleToggleShowSelect(value: boolean): void;
}

export interface CommentInputBarProps {
  handleChooseAt: () => void;
  handleSubmit: () => void;
  /** Whether the checkbox is shown at first; `isSelect` says whether it is checked. */
  showRepost?: boolean;
  isSelect?: boolean;
  /** The label of the checkbox. */
  message?: string;
  selectCallback?: (value: boolean) => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** Places the bar over the page, above the keyboard. */
  isFloating?: boolean;
  keyboardHeight?: number;
  showDivider?: boolean;
  ref?: Ref<CommentInputBarHandle>;
}

export const BAR_HEIGHT = 44;

/** The bar below a text field: mentions, a checkbox for an option such as forwarding, and the publish button. */
export function CommentInputBar({
  handleChooseAt,
  handleSubmit,
  showRepost = false,
  isSelect = false,
  message = '同时评论给原文作者',
  selectCallback,
  containerStyle,
  isFloating,
  keyboardHeight = 0,
  showDivider,
  ref,
}: CommentInputBarProps) {
  const [isShown, setShown] = useState(showRepost);
  const [isSet, setSet] = useState(isSelect);
  useHandle(ref, {handleResetSelect: setSet, handleToggleShowSelect: setShown});

  const toggle = () => {
    setSet(!isSet);
    selectCallback?.(!isSet);
  };
  return (
    <View style={[isFloating && [styles.floating, {bottom: bottomInset(keyboardHeight)}], containerStyle]}>
      {showDivider === true && <Divider />}
      <View style={styles.bar}>
        <TouchButton changeOpacity accessibilityLabel="提醒好友" onPress={() => handleChooseAt()} style={styles.at}>
          <Image source={At} />
        </TouchButton>
        <View style={styles.middle}>{isShown && <CheckLabel text={message} isChecked={isSet} onPress={toggle} />}</View>
        <TouchButton changeOpacity onPress={() => handleSubmit()} buttonStyle={styles.touch} style={styles.publish}>
          <Text style={styles.publishText}>发布</Text>
        </TouchButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  floating: {position: 'absolute', left: 0, right: 0, maxHeight: PAGE_HEIGHT, backgroundColor: Colors.white},
  bar: {height: BAR_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingRight: 15},
  at: {height: BAR_HEIGHT, justifyContent: 'center', paddingLeft: 15, paddingRight: 20},
  middle: {flex: 1, alignItems: 'flex-start'},
  touch: {marginLeft: 10},
  publish: {
    width: 73,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: Colors.mainColor,
  },
  publishText: {fontSize: Sizes.font14, color: Colors.white},
});
