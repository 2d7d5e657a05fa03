import {isRunningInExpoGo} from 'expo';
import type {NotificationContentInput, NotificationHandler, NotificationRequest} from 'expo-notifications';
import {osName} from './os';

export interface PushNotice {
  badge?: number;
  title?: string;
  text?: string;
  data?: Record<string, unknown>;
}

/** Loaded when first needed: in Expo Go the module complains as soon as it is there. */
const notifications = () => import('expo-notifications');

/** Asks for the permission to notify, then for the device's push token. */
export async function askPushToken(): Promise<string | undefined> {
  // there the system's token belongs to another application, and asking throws
  if (isRunningInExpoGo()) return undefined;
  const {getDevicePushTokenAsync, requestPermissionsAsync} = await notifications();
  const {granted} = await requestPermissionsAsync();
  return granted ? String((await getDevicePushTokenAsync()).data) : undefined;
}

/** The id under which the push service knows this installation; Android. */
export function pushGetInstallId(callback: (id: string) => void) {
  askPushToken().then(
    id => id && callback(id),
    () => undefined,
  );
}

/** In front of the user the system shows nothing unless told to; what comes from outside we present ourselves. */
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
    // the user doesn't want to be notified
  }
}

/** The number on the application's icon; only iOS shows one. */
export async function setBadge(count: number) {
  if (osName !== 'ios') return;
  try {
    await (await notifications()).setBadgeCountAsync(count);
  } catch {
    // the user doesn't want to be notified
  }
}

/** A notice in the system's own list. */
export const androidPresentLocalNotification = ({title, alert}: {title: string; alert: string; content: string}) =>
  void present({title, body: alert});

/** The same with the number on the application's icon. */
export const presentNotice = ({badge = 0, title, text, data}: PushNotice) => present({title, body: text, data}, badge);

/** On iOS the module's own `data` holds only what a push has under the key "body". */
const dataOf = ({trigger, content}: NotificationRequest): Record<string, unknown> => ({
  ...(trigger && 'payload' in trigger && trigger.payload),
  ...content.data,
});

/** Notices that arrive while the application is open; answers how to stop. */
export function onPushNotice(listener: (notice: PushNotice) => void): () => void {
  if (isRunningInExpoGo()) return () => undefined;
  let stop: (() => void) | undefined;
  let stopped = false;
  notifications().then(({addNotificationReceivedListener}) => {
    if (stopped) return;
    const subscription = addNotificationReceivedListener(({request}) => {
      const {badge, title, body} = request.content;
      const data = dataOf(request);
      // what we present ourselves arrives here too
      if (request.trigger) listener({badge: badge ?? 0, title: title ?? undefined, text: body ?? undefined, data});
    });
    stop = () => subscription.remove();
  });
  return () => {
    stopped = true;
    stop?.();
  };
}

/** The payload of an Android notice as JSON text, as the push service hands it over. */
export function onReceiveNotify(listener: (event: {dataJSON: string}) => void): () => void {
  if (osName !== 'android') return () => undefined;
  return onPushNotice(({data, text}) => listener({dataJSON: JSON.stringify({alert: text, ...data})}));
}
