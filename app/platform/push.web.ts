import type {PushNotice} from './push';

/** We send no pushes to browsers: nothing arrives, and there is no token. */
export const askPushToken = async (): Promise<string | undefined> => undefined;
export const pushGetInstallId = (_callback: (id: string) => void) => undefined;
export const onPushNotice = (_listener: (notice: PushNotice) => void) => () => undefined;
export const onReceiveNotify = (_listener: (event: {dataJSON: string}) => void) => () => undefined;
export const setBadge = async (_count: number) => undefined;
export const presentNotice = async (_notice: PushNotice) => undefined;

export function androidPresentLocalNotification({title, alert}: {title: string; alert: string; content: string}) {
  if (globalThis.Notification?.permission === 'granted') new Notification(title, {body: alert});
}
