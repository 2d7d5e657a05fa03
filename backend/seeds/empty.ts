import type {Database} from '../database';
import {createPerson} from './people';

/** One student, and nothing else. */
export function empty(db: Database) {
  createPerson(db, {nickname: '林小满', phone: '13800000001', gender: 0});
}
