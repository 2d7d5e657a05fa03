import {calling} from '@/packages/common/cloud/calls';
import type {RawBroadcast} from '@/packages/common/contract/messaging';
import {isObject, need, rowsOf, text} from '@/packages/common/kinds';
import {SysBroad} from '../model/records/sysBroad';

/** The text inside a message's JSON; a message without one is shown as it came. */
function withText(message: RawBroadcast): RawBroadcast {
  const content: unknown = JSON.parse(need(text, message.data));
  return {...message, data: (isObject(content) && text.read(content.text)) || message.data};
}

export const fetchSysBroadList = calling('wexaQueryBroadData', ({body}) =>
  rowsOf(body).map(message => SysBroad.fromCloundFunResultForList(withText(message))),
);

const post = calling('wexaPostSysBroad');

interface Broadcast {
  userId: string;
  content: string;
}

export async function postSysBroad(broadcast: Broadcast): Promise<SysBroad> {
  const {userId: from, content: text} = broadcast;
  const {body} = await post({from, message: {text}});
  return SysBroad.fromCloundFuncResult(body.result, broadcast);
}

export const delSysBroad = calling('wexaDelSysBroad');
