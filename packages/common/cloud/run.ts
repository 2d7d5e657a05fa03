import type {AnswerOf, CommonParams, DeviceInfo, FunctionName, ParamsOf} from '../contract';
import {library} from './library';

interface Client {
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
}

const client: Client = {};

/** Sets the version, platform and device that are sent with every call. Empty values change nothing. */
export function setClientInfo({version, platform, deviceInfo}: Client) {
  if (version) client.version = version;
  if (platform) client.platform = platform;
  if (deviceInfo) client.deviceInfo = deviceInfo;
}

export const getClientInfo = (): Readonly<Client> => client;

export type ParamsFor<N extends FunctionName> = ParamsOf<N> & CommonParams;

/** Rejects unknown parameters, even in a spread object, where TypeScript alone accepts them. Callbacks are allowed. */
export type Exactly<P, Known> = P & {[K in Exclude<keyof P, keyof Known>]?: (...args: any[]) => unknown};

const NO_SESSION = 206;

let refusalListener = () => {};

/** Sets the listener for calls that the backend refuses because the session is missing or has ended. */
export const onSessionRefused = (listener: () => void) => {
  refusalListener = listener;
};

export const reportSessionRefused = () => refusalListener();

/** Calls a cloud function. Callbacks among the parameters aren't sent. */
export async function runCloudFunc<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
): Promise<AnswerOf<N>> {
  const sent = Object.fromEntries(Object.entries(params).filter(([, value]) => typeof value !== 'function'));
  const AV = await library();
  try {
    return (await AV.Cloud.run(name, {...sent, ...client})) as AnswerOf<N>;
  } catch (error: any) {
    if (error?.code === NO_SESSION) refusalListener();
    throw error;
  }
}
