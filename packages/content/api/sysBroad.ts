import {createCloudCall} from '@/packages/common/cloud/calls';
import type {RawBroadcast} from '@/packages/common/contract/messaging';
import {isObject, parseRequired, rowsOf, text} from '@/packages/common/schemas';
import {SysBroad} from '../model/records/sysBroad';

/** Replaces the JSON in `data` by its `text`. Without a text, `data` stays as it is. */
function withText(message: RawBroadcast): RawBroadcast {
  const content: unknown = JSON.parse(parseRequired(text, message.data));
  return {...message, data: (isObject(content) && text.read(content.text)) || message.data};
}

export const fetchSysBroadList = createCloudCall('wexaQueryBroadData', ({body}) =>
  rowsOf(body).map(message => SysBroad.fromCloundFunResultForList(withText(message))),
);

const post = createCloudCall('wexaPostSysBroad');

interface Broadcast {
  userId: string;
  content: string;
}

export async function postSysBroad(broadcast: Broadcast): Promise<SysBroad> {
  const {userId: from, content: text} = broadcast;
  const {body} = await post({from, message: {text}});
  return SysBroad.fromCloundFuncResult(body.result, broadcast);
}

export const delSysBroad = createCloudCall('wexaDelSysBroad');
