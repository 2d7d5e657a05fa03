import {hasObjectId} from '@/packages/common/objectIds';
import {dictionary, number, type Schema} from '@/packages/common/schemas';

export {isObject} from '@/packages/common/schemas';

export type Fields = {[field: string]: any};

/** Schema of numbers by name, which may be nested. A pointer to stored statistics counts as missing. */
export const statistics: Schema<Fields | undefined> = {
  read: value => (hasObjectId(value) ? undefined : dictionary(numbers).read(value)),
  defaultValue: undefined,
};

const numbers: Schema<unknown> = {read: value => number.read(value) ?? statistics.read(value), defaultValue: undefined};
