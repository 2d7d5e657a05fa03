import {APPVERSION} from '@/app/environment';
import {getDeviceInfo} from '@/app/platform/deviceInfo';
import {osName} from '@/app/platform/os';
import {type Exactly, type ParamsFor, runCloudFunc as run} from '@/packages/common/cloud/run';
import type {AnswerOf, FunctionName} from '@/packages/common/contract';
import {isFeedGone, isForbidden} from '@/packages/common/contract/refusals';

/** Runs a cloud function. Writes version, platform and device into `params`, over existing values. */
export function runCloudFunc<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
): Promise<AnswerOf<N>> {
  Object.assign(params, {version: APPVERSION, platform: osName, deviceInfo: getDeviceInfo()});
  return run<N, P>(name, params);
}

export const GONE_TEXT = '该内容已不存在';

/** Whether something was deleted or hidden from the user, so that another try is useless. */
export const isGone = (error?: {code?: unknown}) => isFeedGone(error) || isForbidden(error);
