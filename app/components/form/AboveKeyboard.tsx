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
 * Ends where the keyboard begins; neither system makes the window smaller for it. Whatever is typed in stands in one: a
 * form in a `FormScrollView`, a list with an input at its foot in the bare box. Its parent has to fill the screen.
 */
export const AboveKeyboard = ({style, ...props}: ViewProps) => (
  <KeyboardAvoidingView behavior="padding" style={[styles.box, style]} {...props} />
);

/** What comes next in a form, a field or its button, is about as high. */
const NEXT = 130;

/** A form that keeps clear of the keyboard: the field that has the focus stays in sight, with what comes next. */
export function FormScrollView(props: Omit<ScrollViewProps, 'onFocus' | 'onScroll' | 'onLayout'>) {
  const view = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const seen = useRef({top: 0, height: 0});

  function showField() {
    // browsers do that by themselves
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
