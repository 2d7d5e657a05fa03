import type {AnswerOf, DeviceInfo, FunctionName, ParamsOf} from '../contract';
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

type Loose<T> = T & {[key: string]: unknown};

/** Runs a cloud function with a copy of the parameters, without the callbacks among them. */
export async function runCloudFunc<N extends FunctionName>(name: N, params?: Loose<ParamsOf<N>>): Promise<AnswerOf<N>> {
  const sent = Object.fromEntries(Object.entries(params ?? {}).filter(([, value]) => typeof value !== 'function'));
  const AV = await library();
  return AV.Cloud.run(name, {...sent, ...client}) as Promise<AnswerOf<N>>;
}
