import {Map, Record} from 'immutable';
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

/** A message of a chat, or a notice. */
export class Message extends Record(MessageProps, 'Message') {}
