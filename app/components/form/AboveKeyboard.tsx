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
 * A box that ends above the keyboard, for which neither Android nor iOS shrinks the window. Use it for each text field
 * that the keyboard could cover: a form needs a `FormScrollView`, a list with an input below it needs `AboveKeyboard`
 * itself. The parent must fill the screen.
 */
export const AboveKeyboard = ({style, ...props}: ViewProps) => (
  <KeyboardAvoidingView behavior="padding" style={[styles.box, style]} {...props} />
);

/** The approximate height of what follows a field: another field or the button. */
const NEXT = 130;

/** A form above the keyboard. It scrolls so that the focused field and what follows it are visible. */
export function FormScrollView(props: Omit<ScrollViewProps, 'onFocus' | 'onScroll' | 'onLayout'>) {
  const view = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const seen = useRef({top: 0, height: 0});

  function showField() {
    // browsers scroll to the field by themselves
    if (isBrowser || !content.current) return;
    TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_left, top, _width, height) => {
      const lowest = top + height + NEXT - seen.current.height;
      if (lowest > seen.current.top) view.current?.scrollTo({y: Math.min(lowest, top)});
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
          seen.current.top = nativeEvent.contentOffset.y;
        }}
        onLayout={({nativeEvent}) => {
          seen.current.height = nativeEvent.layout.height;
          showField();
        }}
      />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({box: {flex: 1}});
