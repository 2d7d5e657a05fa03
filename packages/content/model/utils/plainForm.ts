import type {List} from 'immutable';

/** The fields of a record as views get them: lists are arrays. */
export type PlainForm<F> = {[K in keyof F]: F[K] extends List<infer Item> ? Item[] : F[K]};
