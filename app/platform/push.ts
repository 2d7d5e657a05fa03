import {isRunningInExpoGo} from 'expo';
import type {NotificationContentInput, NotificationHandler, NotificationRequest} from 'expo-notifications';
import {osName} from './os';

export interface PushNotice {
  badge?: number;
  title?: string;
  text?: string;
  data?: Record<string, unknown>;
}

/** Loaded when first needed, because the module prints warnings in Expo Go as soon as it is loaded. */
const notifications = () => import('expo-notifications');

/** Requests the permission for notifications, and returns the device's push token if the user grants it. */
export async function askPushToken(): Promise<string | undefined> {
  // in Expo Go the token would belong to another app, and requesting it throws
  if (isRunningInExpoGo()) return undefined;
  const {getDevicePushTokenAsync, requestPermissionsAsync} = await notifications();
  const {granted} = await requestPermissionsAsync();
  return granted ? String((await getDevicePushTokenAsync()).data) : undefined;
}

/** Calls `callback` with the id under which the push service knows this installation. Only used on Android. */
export function pushGetInstallId(callback: (id: string) => void) {
  askPushToken().then(
    id => id && callback(id),
    () => undefined,
  );
}

/**
 * While the app is open, the system shows a notice only if this handler allows it. Pushes aren't allowed: the app shows
 * them itself.
 */
const showOurs: NotificationHandler = {
  async handleNotification({request}) {
    const isOurs = !request.trigger;
    return {shouldShowBanner: isOurs, shouldShowList: isOurs, shouldPlaySound: false, shouldSetBadge: false};
  },
};

async function present(content: NotificationContentInput, badge?: number) {
  try {
    const {scheduleNotificationAsync, setBadgeCountAsync, setNotificationHandler} = await notifications();
    setNotificationHandler(showOurs);
    if (badge !== undefined) await setBadgeCountAsync(badge);
    await scheduleNotificationAsync({content, trigger: null});
  } catch {
    // the user hasn't allowed notifications
  }
}

/** Sets the number on the app's icon. Only iOS shows one. */
export async function setBadge(count: number) {
  if (osName !== 'ios') return;
  try {
    await (await notifications()).setBadgeCountAsync(count);
  } catch {
    // the user hasn't allowed notifications
  }
}

/** Shows a notice in the system's list. */
export const androidPresentLocalNotification = ({title, alert}: {title: string; alert: string; content: string}) =>
  void present({title, body: alert});

/** Shows a notice in the system's list, and a number on the app's icon. */
export const presentNotice = ({badge = 0, title, text, data}: PushNotice) => present({title, body: text, data}, badge);

/** The data of a push. On iOS, `content.data` only contains what the push has under the key "body". */
const dataOf = ({trigger, content}: NotificationRequest): Record<string, unknown> => ({
  ...(trigger && 'payload' in trigger && trigger.payload),
  ...content.data,
});

/** Calls `listener` with pushes that arrive while the app is open. Returns a function that removes `listener`. */
export function onPushNotice(listener: (notice: PushNotice) => void): () => void {
  if (isRunningInExpoGo()) return () => undefined;
  let stop: (() => void) | undefined;
  let stopped = false;
  notifications().then(({addNotificationReceivedListener}) => {
    if (stopped) return;
    const subscription = addNotificationReceivedListener(({request}) => {
      const {badge, title, body} = request.content;
      const data = dataOf(request);
      // notices from the app itself arrive here, too, but have no trigger
      if (request.trigger) listener({badge: badge ?? 0, title: title ?? undefined, text: body ?? undefined, data});
    });
    stop = () => subscription.remove();
  });
  return () => {
    stopped = true;
    stop?.();
  };
}

/** Like `onPushNotice`, but only on Android. `dataJSON` contains the push's data, and its text as `alert`. */
export function onReceiveNotify(listener: (event: {dataJSON: string}) => void): () => void {
  if (osName !== 'android') return () => undefined;
  return onPushNotice(({data, text}) => listener({dataJSON: JSON.stringify({alert: text, ...data})}));
}
