export {generateUUID} from '@/packages/common/ids';
export {getPagingMode} from '@/packages/common/paging';

/** A prop of a container. It may also come in the navigation parameters or in the state of a location. */
export function getPassPropValue(props: any, name: string): any {
  if (props?.[name]) return props[name];
  if (props?.params) return props.params[name];
  return props?.location?.state?.[name];
}

export const fetchPromise = async <T, A>(value: T | undefined, fetch: (argument: A) => T | Promise<T>, argument: A) =>
  value ?? fetch(argument);

export const containedInArray = (first: unknown[], second: unknown[]): boolean =>
  first.some(value => isInArray(value, second));

export const isInArray = (value: unknown, array: unknown[]): boolean => array.some(each => each === value);

/**
 * Whether the category of a feed lets it count among its author's articles and words. `privacy` matters only for
 * homework.
 */
export const isCommonOriginalFeed = (feed: {category?: string; subCategory?: string; privacy?: boolean}): boolean =>
  !feed.category || (feed.category === 'originalFeed' && (feed.subCategory !== 'homework' || feed.privacy === false));
