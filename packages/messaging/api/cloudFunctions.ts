import {library} from '@/packages/common/cloud/library';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {MessagingFunctions} from '@/packages/common/contract/messaging';

type Name = keyof MessagingFunctions;

/** Calls a cloud function of messaging. Unlike `runCloudFunc`, this adds no version and device to the parameters. */
export async function runMessagingFunction<N extends Name>(name: N, params: ParamsOf<N>): Promise<AnswerOf<N>> {
  const AV = await library();
  return AV.Cloud.run(name, params as object) as Promise<AnswerOf<N>>;
}

/** Returns a function that calls this cloud function, and resolves with undefined if the call fails. */
const quietly =
  <N extends Name>(name: N) =>
  async (params: ParamsOf<N>): Promise<AnswerOf<N> | undefined> => {
    try {
      return await runMessagingFunction(name, params);
    } catch (error) {
      console.error(`${name} error is `, (error as {code?: number})?.code);
      return undefined;
    }
  };

/** Makes a service desk (an account that answers users' questions) greet the user in their chat. */
export const conversationWithCustomService = quietly('wexaSendNormalMSg');
/** Returns the user id and nickname of a service desk (an account that answers users' questions). */
export const getMessageServerUserId = quietly('wexaGetMessageServerUserId');
/** Mutes the notices of these types. */
export const setMuteNotifyType = quietly('wexaSetMuteNotifyType');
/** Unmutes the notices of these types. */
export const removeNotifyTypes = quietly('wexaRemoveNotifyTypes');
export const fetchMuteNotifyTypes = quietly('wexaFetchMuteNotifyTypes');

const updateDeviceToken = quietly('wexaUpdateDeviceToken');

interface Device {
  activeUser: string;
  platform: string;
  deviceToken?: string;
  installationId?: string;
}

/** Sends the user's push notifications to this device. */
export async function onUpdateUserDeviceToken({activeUser, platform, deviceToken, installationId}: Device) {
  const answer = await updateDeviceToken({
    userId: activeUser,
    devicesToken: deviceToken,
    installationId,
    devicesType: platform as 'ios' | 'android',
    limitedDevices: 1,
  });
  console.debug('onUpdateUserDeviceToken is ', Boolean(answer));
  return answer;
}

interface TokenToFree {
  platform: string;
  deviceToken: string;
  /** Whether another user has signed in meanwhile. The token may be bound to him by now, and must stay so. */
  hasNextUser: () => boolean;
}

/** Ends push notifications to this device. */
export async function clearUserBindedToken({platform, deviceToken, hasNextUser}: TokenToFree) {
  const AV = await library();
  const column = platform === 'ios' ? 'devicesToken' : 'installationId';
  const rows = await new AV.Query('DevicesToken').equalTo(column, deviceToken).find();
  if (hasNextUser()) return;
  for (const row of rows) (row as {destroy(): Promise<unknown>}).destroy().catch(error => console.debug(error?.code));
}
