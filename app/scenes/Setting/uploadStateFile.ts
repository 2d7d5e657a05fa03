import {LEAN} from '@/app/environment';
import {getFormatTime} from '@/app/services/times';
import type {Thunk} from '@/packages/common/actions';
import {logReducerKey} from '@/packages/common/log';
import {activeUserId} from '@/packages/user/selectors/session';

/** Uploads the error log, or `text` instead. */
export const uploadStateFile =
  ({text}: {text?: string} = {}): Thunk<Promise<unknown>> =>
  (_dispatch, getState) => {
    const state = getState();
    const name = activeUserId(state) ?? getFormatTime(new Date(), 'yyyy-MM-dd-hh-mm-ss');
    return uploadLcFile({uri: `${name}.txt`, text: text ?? JSON.stringify({LOG: state[logReducerKey]})});
  };

export async function uploadLcFile({uri, text}: {uri: string; text: string}): Promise<unknown> {
  const url = `${LEAN.serverURL}/1.1/files/${uri}`;
  const response = await fetch(url, {
    method: 'POST',
    headers: {'X-LC-Id': LEAN.appId, 'X-LC-Key': LEAN.appKey, 'Content-Type': 'text/plain'},
    body: text,
  });
  const answer = await response.json();
  if (answer.error) throw new Error(answer.error.message || `Unable to fetch from ${url}`);
  if (answer.errCode) throw new Error(answer.errMsg);
  return answer;
}
