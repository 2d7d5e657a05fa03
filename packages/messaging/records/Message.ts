import {Map, Record} from 'immutable';
import {isObject, type Kind, number, text} from '@/packages/common/kinds';
import type {msgStatus} from '../MessengerConstants';

export type MsgStatus = (typeof msgStatus)[keyof typeof msgStatus];

const MessageProps = {
  id: '',
  from: undefined as string | undefined,
  type: undefined as number | undefined,
  text: undefined as string | undefined,
  conversation: undefined as string | undefined,
  timestamp: undefined as string | undefined,
  /** The service's milliseconds: `timestamp` knows no two messages of one second apart. */
  time: undefined as number | undefined,
  status: undefined as MsgStatus | undefined,
  attributes: Map<string, any>(),
};

export type MessageFields = Omit<typeof MessageProps, 'attributes'> & {attributes: {[name: string]: any}};

/** What chats draw or open; everything else may be anything. */
const KINDS: {[name: string]: Kind<unknown>} = {
  mediaId: text,
  uri: text,
  localUri: text,
  localId: text,
  duration: number,
};

/** What a message carries beside its text, written by anybody: one odd picture must not cost the whole chat. */
export function messageAttributes(given: unknown): Map<string, any> {
  const attributes = Map<string, any>(isObject(given) ? Object.entries(given) : []);
  return Object.entries(KINDS).reduce((kept, [name, {read}]) => {
    const value = read(kept.get(name));
    return value === undefined ? kept.delete(name) : kept.set(name, value);
  }, attributes);
}

/** A message of a chat, or a notice. */
export class Message extends Record(MessageProps, 'Message') {}
