import {APPVERSION} from '@/app/environment';
import {getDeviceInfo} from '@/app/platform/deviceInfo';
import {osName} from '@/app/platform/os';
import {type Exactly, type ParamsFor, runCloudFunc as run} from '@/packages/common/cloud/run';
import type {AnswerOf, FunctionName} from '@/packages/common/contract';
import {isFeedGone, isForbidden} from '@/packages/common/contract/refusals';

/**
 * Calls a cloud function. Sets `version`, `platform` and `deviceInfo` in the caller's `params`, even if they have
 * values.
 */
export function runCloudFunc<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
): Promise<AnswerOf<N>> {
  Object.assign(params, {version: APPVERSION, platform: osName, deviceInfo: getDeviceInfo()});
  return run<N, P>(name, params);
}

export const GONE_TEXT = '该内容已不存在';

/** Whether the error says that the content was deleted or is hidden from the user, so that trying again is useless. */
export const isGone = (error?: {code?: unknown}) => isFeedGone(error) || isForbidden(error);
