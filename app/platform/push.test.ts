import {addNotificationReceivedListener} from 'expo-notifications';
import {onPushNotice} from './push';

jest.mock('expo', () => ({isRunningInExpoGo: () => false}));
jest.mock('expo-notifications', () => ({addNotificationReceivedListener: jest.fn(() => ({remove: () => undefined}))}));

const CONTENT = {title: null, body: '你有一条新消息', badge: 2, data: null};
const payload = {aps: {badge: 2}, type: 'MESSAGE'};

test('on an iPhone, the listener gets a push with its whole payload, and no notices from the app itself', async () => {
  const heard: unknown[] = [];
  const stop = onPushNotice(notice => heard.push(notice));
  await new Promise(setImmediate);
  const [[say]] = jest.mocked(addNotificationReceivedListener).mock.calls;
  say({request: {content: CONTENT, trigger: {type: 'push', payload}}} as any);
  say({request: {content: CONTENT, trigger: null}} as any);
  expect(heard).toEqual([{badge: 2, title: undefined, text: '你有一条新消息', data: payload}]);
  stop();
});
