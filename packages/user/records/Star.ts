import {Record} from 'immutable';
import {parseStarPureObject} from './userParsers';

const StarProps = {
  id: undefined as string | undefined,
  curStar: undefined as any,
  /** The number of the school term. */
  termCnt: undefined as number | undefined,
  type: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  starUserId: undefined as string | undefined,
};

export type StarFields = typeof StarProps;

/** The star user of a school term. */
export class Star extends Record(StarProps, 'StarRecord') {
  static parseAsPureObject(star: unknown): Partial<StarFields> {
    return parseStarPureObject(star, StarProps);
  }

  static parseAsImmutable(star: unknown): Star {
    return new Star(Star.parseAsPureObject(star));
  }
}

export const StarRecord = Star;
