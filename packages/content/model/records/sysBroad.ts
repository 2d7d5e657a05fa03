import {List, Map, Record} from 'immutable';
import type {RawBroadcast} from '@/packages/common/contract/messaging';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {id, type Schema, text, time} from '@/packages/common/schemas';

const milliseconds: Schema<number | undefined> = {
  read: value => Date.parse(time.read(value) ?? '') || undefined,
  defaultValue: undefined,
};

const SysBroadProps = props({
  msgId: id,
  /** The user id of the sender. */
  msgFrom: id,
  msgContent: text,
  msgCreatedAt: milliseconds,
});

const renames = {from: 'msgFrom', data: 'msgContent', timestamp: 'msgCreatedAt'} as const;

/** A message from the platform to everybody. */
export class SysBroad extends Record(SysBroadProps, 'SysBroadRecord') {
  /** Parses a broadcast from the response that lists all broadcasts. */
  static fromCloundFunResultForList(message: PartialResponse<RawBroadcast>): SysBroad {
    return recordFrom(SysBroad, message, SysBroadProps, renames);
  }

  /**
   * Parses the response to sending a broadcast. It contains only the id and the time, so sender and text are
   * parameters.
   */
  static fromCloundFuncResult(
    result: PartialResponse<Pick<RawBroadcast, 'msgId' | 'timestamp'>>,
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
