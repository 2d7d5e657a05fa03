import type {AnswerOf, CommonParams, DeviceInfo, FunctionName, ParamsOf} from '../contract';
import {library} from './library';

interface Client {
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
}

const client: Client = {};

/** Who calls: sent along with every call. Empty values leave what is known. */
export function setClient({version, platform, deviceInfo}: Client) {
  if (version) client.version = version;
  if (platform) client.platform = platform;
  if (deviceInfo) client.deviceInfo = deviceInfo;
}

export const getClient = (): Readonly<Client> => client;

export type ParamsFor<N extends FunctionName> = ParamsOf<N> & CommonParams;

/** No other parameters than the known ones, also in what is spread into them; callbacks may travel along. */
export type Exactly<P, Known> = P & {[K in Exclude<keyof P, keyof Known>]?: (...args: any[]) => unknown};

const NO_SESSION = 206;

let tellRefused = () => {};

/** Hears of each call that the backend refuses for want of a session. */
export const onSessionMissed = (listener: () => void) => {
  tellRefused = listener;
};

export const tellSessionMissed = () => tellRefused();

/** Runs a cloud function with a copy of the parameters, without the callbacks among them. */
export async function runCloudFunc<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
): Promise<AnswerOf<N>> {
  const sent = Object.fromEntries(Object.entries(params).filter(([, value]) => typeof value !== 'function'));
  const AV = await library();
  try {
    return (await AV.Cloud.run(name, {...sent, ...client})) as AnswerOf<N>;
  } catch (error: any) {
    if (error?.code === NO_SESSION) tellRefused();
    throw error;
  }
}
