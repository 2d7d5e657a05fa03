import {Map, Record} from 'immutable';
import {isObject, number, type Schema, text} from '@/packages/common/schemas';
import type {msgStatus} from '../MessengerConstants';

export type MsgStatus = (typeof msgStatus)[keyof typeof msgStatus];

const MessageProps = {
  id: '',
  from: undefined as string | undefined,
  type: undefined as number | undefined,
  text: undefined as string | undefined,
  conversation: undefined as string | undefined,
  timestamp: undefined as string | undefined,
  /** The time at the service, in milliseconds. `timestamp` is only exact to the second. */
  time: undefined as number | undefined,
  status: undefined as MsgStatus | undefined,
  attributes: Map<string, any>(),
};

export type MessageFields = Omit<typeof MessageProps, 'attributes'> & {attributes: {[name: string]: any}};

/** The attributes that chats show or open, with their types. All others may hold any value. */
const ATTRIBUTE_TYPES: {[name: string]: Schema<unknown>} = {
  mediaId: text,
  uri: text,
  localUri: text,
  localId: text,
  duration: number,
};

/**
 * Returns the attributes without malformed ones. Another user's client has written them, and one malformed picture must
 * not break the whole chat.
 */
export function messageAttributes(given: unknown): Map<string, any> {
  const attributes = Map<string, any>(isObject(given) ? Object.entries(given) : []);
  return Object.entries(ATTRIBUTE_TYPES).reduce((kept, [name, {read}]) => {
    const value = read(kept.get(name));
    return value === undefined ? kept.delete(name) : kept.set(name, value);
  }, attributes);
}

/** A chat message or a notice. */
export class Message extends Record(MessageProps, 'Message') {}
