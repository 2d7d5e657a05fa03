import {Dimensions, PixelRatio} from 'react-native';
import {APPVERSION, LEAN} from '@/app/environment';
import {getDeviceInfo, getUniqueId} from '@/app/platform/deviceInfo';
import {ShareSDKManager, ShareSDKManagerAndroid} from '@/app/platform/nativeModules';
import {getConnectionType} from '@/app/platform/network';
import {osName} from '@/app/platform/os';
import type {Dispatch, Thunk} from '@/packages/common/actions';
import type {ParamsOf} from '@/packages/common/contract';
import {activeUserId} from '@/packages/user/selectors/session';
import {runCloudFunc} from './cloud';

export interface AnalysisEvent {
  event: string;
  attr?: {code?: number | string; [name: string]: unknown};
  duration?: number;
  tag?: string;
}

type Callback = (result: {type: 'success' | 'error'}) => void;

interface Sender {
  send(events: AnalysisEvent | AnalysisEvent[], callback?: Callback): void;
}

const UNKNOWN = '未知';

const stamp = () => Date.now().toString(36) + Math.floor(Math.random() * 36).toString(36);
const newRunId = () => `AV${stamp()}${stamp()}${stamp()}`;

const {width, height} = Dimensions.get('window');
const resolution = `${width * PixelRatio.get()}*${height * PixelRatio.get()}`;

async function carrier(): Promise<string> {
  if (osName === 'ios') {
    return new Promise(resolve => ShareSDKManager.getImsi(imsi => resolve(imsi || UNKNOWN)));
  }
  return ShareSDKManagerAndroid.tryPromiseLocalVersion().then(
    ({IMSI}) => IMSI || UNKNOWN,
    () => UNKNOWN,
  );
}

const normalise = (events: AnalysisEvent | AnalysisEvent[]) =>
  (Array.isArray(events) ? events : events?.event ? [events] : []).map(({event, attr, duration, tag}) => ({
    event,
    attributes: attr,
    duration,
    tag,
  }));

async function post(userId: string | undefined, runId: string, events: AnalysisEvent | AnalysisEvent[]) {
  const [id, network_access, network_carrier] = await Promise.all([
    userId ?? getUniqueId().then(device => osName + device),
    getConnectionType(),
    carrier(),
  ]);
  const client = {
    id,
    platform: osName,
    ...getDeviceInfo(),
    device_resolution: resolution,
    app_version: APPVERSION,
    app_channel: '默认',
    network_access,
    network_carrier,
  };
  const host = LEAN.statApiHost.includes('://') ? LEAN.statApiHost : `https://${LEAN.statApiHost}`;
  const response = await fetch(`${host}/1.1/stats/open/collect`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      'X-AVOSCloud-Application-Id': LEAN.appId,
      'X-AVOSCloud-Application-Key': LEAN.appKey,
    },
    body: JSON.stringify({client, events: normalise(events), session: {id: `${id}_${runId}`}}),
  });
  if (!response.ok) throw {code: '1001', message: 'unknow message'};
}

const createSender = (store: {dispatch: Dispatch}, runId: string): Sender => ({
  send(events, callback) {
    const send: Thunk = (_dispatch, getState) =>
      post(activeUserId(getState()), runId, events).then(
        () => callback?.({type: 'success'}),
        () => callback?.({type: 'error'}),
      );
    store.dispatch(send);
  },
});

let sender: Sender | undefined;

/** The first call, at the app's start, creates the sender and returns nothing; later calls return the sender. */
export function AnalysisSingleton(store?: {dispatch: any}): Sender | undefined {
  if (sender) return sender;
  if (store) sender = createSender(store, newRunId());
  return undefined;
}

/** Sends taps and page views to the analytics service at once. Callers don't wait for the result. */
export const sendAnalysisEvent: Sender['send'] = (events, callback) => AnalysisSingleton()?.send(events, callback);

/** Reports business events through a cloud function. Failures are ignored. */
export const collectStatDatas = async (params: ParamsOf<'wexaCollectStatDatas'>): Promise<void> => {
  await runCloudFunc('wexaCollectStatDatas', params).catch(() => undefined);
};
