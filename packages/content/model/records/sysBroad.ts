import {List, Map, Record} from 'immutable';

const SysBroadProps = {
  msgId: undefined as string | undefined,
  /** The sender. */
  msgFrom: undefined as string | undefined,
  msgContent: undefined as string | undefined,
  /** Milliseconds. */
  msgCreatedAt: undefined as number | undefined,
};

/** A message from the platform to everybody. */
export class SysBroad extends Record(SysBroadProps, 'SysBroadRecord') {
  /** From a stored message whose `data` is its text. */
  static fromCloundFunResultForList(message: any): SysBroad {
    return new SysBroad({
      msgId: message?.msgId,
      msgFrom: message?.from,
      msgContent: message?.data,
      msgCreatedAt: millisecondsOf(message?.timestamp),
    });
  }

  /** From the answer to a post, which tells only what the backend added. */
  static fromCloundFuncResult(result: any, posted: {userId?: string; content?: string}): SysBroad {
    return new SysBroad({
      msgId: result?.msgId,
      msgFrom: posted.userId,
      msgContent: posted.content,
      msgCreatedAt: millisecondsOf(result?.timestamp) ?? Date.now(),
    });
  }
}

function millisecondsOf(time: unknown): number | undefined {
  const milliseconds = new Date(time as string | number).getTime();
  return time && !Number.isNaN(milliseconds) ? milliseconds : undefined;
}

const SysBroadStateProps = {
  msgById: Map<string, SysBroad>(),
  msgList: List<string>(),
};

export class SysBroadState extends Record(SysBroadStateProps, 'SysBroadStateRecord') {}
