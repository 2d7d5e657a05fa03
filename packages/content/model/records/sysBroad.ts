import {List, Map, Record} from 'immutable';
import type {RawBroadcast} from '@/packages/common/contract/messaging';
import {type Incoming, props, recordFrom} from '@/packages/common/fields';
import {id, type Kind, text, time} from '@/packages/common/kinds';

const milliseconds: Kind<number | undefined> = {
  read: value => Date.parse(time.read(value) ?? '') || undefined,
  none: undefined,
};

const SysBroadProps = props({
  msgId: id,
  /** The sender. */
  msgFrom: id,
  msgContent: text,
  msgCreatedAt: milliseconds,
});

const renames = {from: 'msgFrom', data: 'msgContent', timestamp: 'msgCreatedAt'} as const;

/** A message from the platform to everybody. */
export class SysBroad extends Record(SysBroadProps, 'SysBroadRecord') {
  /** From a stored message whose `data` is its text. */
  static fromCloundFunResultForList(message: Incoming<RawBroadcast>): SysBroad {
    return recordFrom(SysBroad, message, SysBroadProps, renames);
  }

  /** From the answer to a post, which tells only what the backend added. */
  static fromCloundFuncResult(
    result: Incoming<Pick<RawBroadcast, 'msgId' | 'timestamp'>>,
    {userId: from, content: data}: {userId?: string; content?: string},
  ): SysBroad {
    return recordFrom(SysBroad, {timestamp: Date.now(), ...result, from, data}, SysBroadProps, renames);
  }
}

const SysBroadStateProps = {
  msgById: Map<string, SysBroad>(),
  msgList: List<string>(),
};

export class SysBroadState extends Record(SysBroadStateProps, 'SysBroadStateRecord') {}
