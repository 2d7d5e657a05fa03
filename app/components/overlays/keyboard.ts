import {useEffect, useState} from 'react';
import {type EmitterSubscription, Keyboard, type KeyboardEvent} from 'react-native';
import {osName} from '@/app/platform/os';
import {androidDimensions} from '@/app/platform/screen';
import {PAGE_PADDING_BOTTOM} from '../pageMetrics';

export interface KeyboardListeners {
  showListener: EmitterSubscription;
  hideListener: EmitterSubscription;
}

/** Android sends no event before the keyboard has opened. */
const [SHOW_EVENT, HIDE_EVENT] =
  osName === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

const added = new Set<KeyboardListeners>();

export function addKeyboardListener(onShow: (event: KeyboardEvent) => void, onHide: () => void): KeyboardListeners {
  const listeners = {
    showListener: Keyboard.addListener(SHOW_EVENT, onShow),
    hideListener: Keyboard.addListener(HIDE_EVENT, onHide),
  };
  added.add(listeners);
  return listeners;
}

/** Without an argument this removes the listeners of all components, even on other pages. */
export function removeKeyboardListener(listeners?: KeyboardListeners) {
  for (const each of listeners ? [listeners] : added) {
    each.showListener.remove();
    each.hideListener.remove();
    added.delete(each);
  }
}

/** How much space a page leaves at the bottom: for the keyboard, or otherwise for the system's home indicator. */
export const bottomInset = (keyboardHeight: number) =>
  keyboardHeight > 0 ? keyboardHeight + androidDimensions.ANDROID_FULL_SCREEN_OFFSET() : PAGE_PADDING_BOTTOM;

/** Returns the height that the system reports, 0 without a keyboard. For the space to leave free see `bottomInset`. */
export function useKeyboardHeight() {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    const listeners = addKeyboardListener(
      ({endCoordinates}) => setHeight(endCoordinates.height),
      () => setHeight(0),
    );
    return () => removeKeyboardListener(listeners);
  }, []);
  return height;
}
