import {useRef} from 'react';
import {
  KeyboardAvoidingView,
  ScrollView,
  type ScrollViewProps,
  StyleSheet,
  TextInput,
  type View,
  type ViewProps,
} from 'react-native';
import {isBrowser} from '@/app/platform/os';

/**
 * Ends above the keyboard, because neither Android nor iOS shrinks the page when the keyboard opens. A form needs a
 * `FormScrollView`, a list with an input below it needs `AboveKeyboard` itself. The parent must fill the screen.
 */
export const AboveKeyboard = ({style, ...props}: ViewProps) => (
  <KeyboardAvoidingView behavior="padding" style={[styles.box, style]} {...props} />
);

/** The space that stays visible below the focused field, enough for the next field or the button. */
const SPACE_BELOW_FIELD = 130;

/** A form above the keyboard. It scrolls so that the focused field and the next one are visible. */
export function FormScrollView(props: Omit<ScrollViewProps, 'onFocus' | 'onScroll' | 'onLayout'>) {
  const view = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const visible = useRef({top: 0, height: 0});

  function showField() {
    // browsers scroll to the field by themselves
    if (isBrowser || !content.current) return;
    TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_left, top, _width, height) => {
      const lowestOffset = top + height + SPACE_BELOW_FIELD - visible.current.height;
      if (lowestOffset > visible.current.top) view.current?.scrollTo({y: Math.min(lowestOffset, top)});
    });
  }
  return (
    <AboveKeyboard>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        {...props}
        ref={view}
        innerViewRef={content as any}
        onFocus={showField}
        onScroll={({nativeEvent}) => {
          visible.current.top = nativeEvent.contentOffset.y;
        }}
        onLayout={({nativeEvent}) => {
          visible.current.height = nativeEvent.layout.height;
          showField();
        }}
      />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({box: {flex: 1}});
