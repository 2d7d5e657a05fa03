import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {
  DeviceEventEmitter,
  KeyboardAvoidingView,
  Platform,
  ScrollView,
  StyleSheet,
  TextInput,
  View,
} from 'react-native';
import {FormScrollView} from './AboveKeyboard';

const PAGE = 640;
const KEYBOARD = 300;
const field = {top: 241, height: 44};

const layoutOf = (height: number) => ({persist: jest.fn(), nativeEvent: {layout: {x: 0, y: 0, width: 360, height}}});

test.each([
  ['android', 'keyboardDidShow', 'keyboardDidHide'],
  ['ios', 'keyboardWillShow', 'keyboardWillHide'],
] as const)(
  'on %s a form ends above the keyboard and scrolls to the focused field and the next one',
  async (os, show, hide) => {
    jest.replaceProperty(Platform, 'OS', os);
    const measureLayout = (_content: unknown, tell: (...place: number[]) => void) =>
      tell(30, field.top, 300, field.height);
    jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue({measureLayout} as any);
    render(
      <FormScrollView>
        <TextInput />
      </FormScrollView>,
    );
    const box = screen.UNSAFE_getByType(KeyboardAvoidingView).findByType(View);
    const scrollView = screen.UNSAFE_getByType(ScrollView);
    // React Native sets this ref only on phones, not in tests
    scrollView.props.innerViewRef.current = {};
    const say = (event: string) =>
      act(
        async () => void DeviceEventEmitter.emit(event, {endCoordinates: {screenY: PAGE - KEYBOARD, height: KEYBOARD}}),
      );
    const room = () => PAGE - (StyleSheet.flatten(box.props.style).paddingBottom ?? 0);

    await act(async () => void fireEvent(box, 'layout', layoutOf(PAGE)));
    fireEvent(scrollView, 'layout', layoutOf(PAGE));
    expect(scrollView.instance.scrollTo).not.toHaveBeenCalled();
    await say(show);
    expect(room()).toBe(PAGE - KEYBOARD);
    fireEvent(scrollView, 'layout', layoutOf(room()));
    const [{y}] = scrollView.instance.scrollTo.mock.lastCall;
    expect(y).toBeLessThanOrEqual(field.top);
    expect(y + room()).toBeGreaterThanOrEqual(field.top + field.height + 100);

    fireEvent.scroll(scrollView, {nativeEvent: {contentOffset: {y: y + 20}}});
    fireEvent(scrollView, 'focus');
    expect(scrollView.instance.scrollTo).toHaveBeenCalledTimes(1);
    await say(hide);
    expect(room()).toBe(PAGE);
    jest.clearAllMocks();
  },
);
