import {isRunningInExpoGo} from 'expo';
import * as Notifications from 'expo-notifications';
import {osName} from './os';

export interface PushNotice {
  badge?: number;
  title?: string;
  text?: string;
  data?: Record<string, unknown>;
}

/** Asks for the permission to notify, then for the device's push token. */
export async function askPushToken(): Promise<string | undefined> {
  // there the system's token belongs to another application, and asking throws
  if (isRunningInExpoGo()) return undefined;
  const {granted} = await Notifications.requestPermissionsAsync();
  if (!granted) return undefined;
  return String((await Notifications.getDevicePushTokenAsync()).data);
}

/** The id under which the push service knows this installation; Android. */
export function pushGetInstallId(callback: (id: string) => void) {
  askPushToken()
    .then(id => id && callback(id))
    .catch(() => undefined);
}

/** A notice in the system's own list. */
export function androidPresentLocalNotification({title, alert}: {title: string; alert: string; content: string}) {
  present({title, body: alert});
}

export async function presentNotice({badge, title, text, data}: PushNotice) {
  await Notifications.setBadgeCountAsync(badge ?? 0).catch(() => false);
  present({title, body: text, data});
}

const present = (content: Notifications.NotificationContentInput) =>
  void Notifications.scheduleNotificationAsync({content, trigger: null}).catch(() => undefined);

/** Notices that arrive while the application is open; answers how to stop. */
export function onPushNotice(listener: (notice: PushNotice) => void): () => void {
  const subscription = Notifications.addNotificationReceivedListener(({request}) => {
    const {badge, title, body, data} = request.content;
    // what we present ourselves arrives here too
    if (request.trigger) listener({badge: badge ?? 0, title: title ?? undefined, text: body ?? undefined, data});
  });
  return () => subscription.remove();
}

/** The payload of an Android notice as JSON text, as the push service hands it over. */
export function onReceiveNotify(listener: (event: {dataJSON: string}) => void): () => void {
  if (osName !== 'android') return () => undefined;
  return onPushNotice(({data, text}) => listener({dataJSON: JSON.stringify({alert: text, ...data})}));
}
