import type {Database} from '../database';
import {empty} from './empty';
import {school} from './school';

/** The sample data with which the backend can start, by name. */
export const seeds = {school, empty} satisfies Record<string, (db: Database) => void>;

export type SeedName = keyof typeof seeds;
