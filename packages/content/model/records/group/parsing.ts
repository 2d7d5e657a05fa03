import {byKey, type Kind, number} from '@/packages/common/kinds';
import {hasObjectId} from '@/packages/common/objectIds';

export {isObject} from '@/packages/common/kinds';

export type Fields = {[field: string]: any};

/** Numbers by name, in groups of them. A reference to where they are stored says nothing. */
export const statistics: Kind<Fields | undefined> = {
  read: value => (hasObjectId(value) ? undefined : byKey(numbers).read(value)),
  none: undefined,
};

const numbers: Kind<unknown> = {read: value => number.read(value) ?? statistics.read(value), none: undefined};
