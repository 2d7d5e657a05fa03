import {useEffect, useState} from 'react';
import {type EmitterSubscription, Keyboard, type KeyboardEvent} from 'react-native';
import {osName} from '@/app/platform/os';
import {androidDimensions} from '@/app/platform/screen';
import {PAGE_PADDING_BOTTOM} from '../pageMetrics';

export interface KeyboardListeners {
  showListener: EmitterSubscription;
  hideListener: EmitterSubscription;
}

/** Android tells nothing before the keyboard stands. */
const [SHOWS, HIDES] =
  osName === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

const added = new Set<KeyboardListeners>();

export function addKeyboardListener(onShow: (event: KeyboardEvent) => void, onHide: () => void): KeyboardListeners {
  const listeners = {
    showListener: Keyboard.addListener(SHOWS, onShow),
    hideListener: Keyboard.addListener(HIDES, onHide),
  };
  added.add(listeners);
  return listeners;
}

/** Without the listeners that shall go, all of them go: also those of a card over the page, or of a page under it. */
export function removeKeyboardListener(listeners?: KeyboardListeners) {
  for (const each of listeners ? [listeners] : added) {
    each.showListener.remove();
    each.hideListener.remove();
    added.delete(each);
  }
}

/** How far what stands at the foot of a page keeps clear: of the keyboard, or else of the system's home line. */
export const footAbove = (keyboardHeight: number) =>
  keyboardHeight > 0 ? keyboardHeight + androidDimensions.ANDROID_FULL_SCREEN_OFFSET() : PAGE_PADDING_BOTTOM;

/** As the system counts it. */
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
