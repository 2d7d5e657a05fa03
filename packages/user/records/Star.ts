import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {flag, id, number, optional, text, time} from '@/packages/common/schemas';
import {parseStarPureObject, type StarResponse} from './userParsers';

const StarProps = props({
  id,
  curStar: optional(flag),
  /** The number of the term. A new star is chosen for each term. */
  termCnt: number,
  type: text,
  createdAt: time,
  starUserId: id,
});

export type StarFields = typeof StarProps;

/** A user who is the star of one term. */
export class Star extends Record(StarProps, 'StarRecord') {
  static parseAsPureObject(star?: StarResponse): Partial<StarFields> {
    return parseStarPureObject(star, StarProps);
  }

  static parseAsImmutable(star?: StarResponse): Star {
    return new Star(Star.parseAsPureObject(star));
  }
}

export const StarRecord = Star;
