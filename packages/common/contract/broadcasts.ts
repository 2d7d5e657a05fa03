import type {RawBroadcast} from './messaging';
import type {EmptyResponse} from './shapes';

/** Messages from the platform to everybody. */
export interface BroadcastFunctions {
  /** The `data` of each message is JSON text: {"text": "…"}. */
  wexaQueryBroadData: {params: {}; answer: {body: RawBroadcast[]}};
  wexaPostSysBroad: {
    params: {from: string; message: {text: string}};
    answer: {body: {result: Pick<RawBroadcast, 'msgId' | 'timestamp'>}};
  };
  wexaDelSysBroad: {params: {msgId: string}; answer: EmptyResponse};
}
