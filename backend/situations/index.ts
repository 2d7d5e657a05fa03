import type {Database} from '../database';
import {empty} from './empty';
import {school} from './school';

/** Named sets of data to begin with. */
export const situations = {school, empty} satisfies Record<string, (db: Database) => void>;

export type SituationName = keyof typeof situations;
