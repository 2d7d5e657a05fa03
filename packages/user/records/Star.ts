import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {flag, id, maybe, number, text, time} from '@/packages/common/kinds';
import {parseStarPureObject, type StarAnswer} from './userParsers';

const StarProps = props({
  id,
  curStar: maybe(flag),
  /** The number of the school term. */
  termCnt: number,
  type: text,
  createdAt: time,
  starUserId: id,
});

export type StarFields = typeof StarProps;

/** The star user of a school term. */
export class Star extends Record(StarProps, 'StarRecord') {
  static parseAsPureObject(star?: StarAnswer): Partial<StarFields> {
    return parseStarPureObject(star, StarProps);
  }

  static parseAsImmutable(star?: StarAnswer): Star {
    return new Star(Star.parseAsPureObject(star));
  }
}

export const StarRecord = Star;
