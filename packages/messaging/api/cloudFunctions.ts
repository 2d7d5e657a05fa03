import {library} from '@/packages/common/cloud/library';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {MessagingFunctions} from '@/packages/common/contract/messaging';

type Name = keyof MessagingFunctions;

/** The functions of messaging get these parameters and nothing about the device. */
export async function messagingFunction<N extends Name>(name: N, params: ParamsOf<N>): Promise<AnswerOf<N>> {
  const AV = await library();
  return AV.Cloud.run(name, params as object) as Promise<AnswerOf<N>>;
}

/** Answers nothing instead of failing. */
const quietly =
  <N extends Name>(name: N) =>
  async (params: ParamsOf<N>): Promise<AnswerOf<N> | undefined> => {
    try {
      return await messagingFunction(name, params);
    } catch (error) {
      console.error(`${name} error is `, (error as {code?: number})?.code);
      return undefined;
    }
  };

/** A service desk greets somebody in a new chat. */
export const conversationWithCustomService = quietly('wexaSendNormalMSg');
export const getMessageServerUserId = quietly('wexaGetMessageServerUserId');
export const setMuteNotifyType = quietly('wexaSetMuteNotifyType');
export const removeNotifyTypes = quietly('wexaRemoveNotifyTypes');
export const fetchMuteNotifyTypes = quietly('wexaFetchMuteNotifyTypes');

const updateDeviceToken = quietly('wexaUpdateDeviceToken');

interface Device {
  activeUser: string;
  platform: string;
  deviceToken?: string;
  installationId?: string;
}

/** Pushes for this user come to this device. */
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

interface Freed {
  platform: string;
  deviceToken: string;
  /** Whether somebody has signed in meanwhile: then the token is his. */
  hasCome: () => boolean;
}

/** Pushes don't come to this device any more. */
export async function clearUserBindedToken({platform, deviceToken, hasCome}: Freed) {
  const AV = await library();
  const column = platform === 'ios' ? 'devicesToken' : 'installationId';
  const rows = await new AV.Query('DevicesToken').equalTo(column, deviceToken).find();
  if (hasCome()) return;
  for (const row of rows) (row as {destroy(): Promise<unknown>}).destroy().catch(error => console.debug(error?.code));
}
