export {generateUUID} from '@/packages/common/ids';
export {getPagingMode} from '@/packages/common/paging';

/** The prop `name` of a container: from `props` itself, else from `props.params`, else from `props.location.state`. */
export function getPassPropValue(props: any, name: string): any {
  if (props?.[name]) return props[name];
  if (props?.params) return props.params[name];
  return props?.location?.state?.[name];
}

/** Resolves with `value`, or if that is missing with the result of `fetch`. */
export const fetchPromise = async <T, A>(value: T | undefined, fetch: (argument: A) => T | Promise<T>, argument: A) =>
  value ?? fetch(argument);

/** Whether at least one value of `first` is in `second`. */
export const containedInArray = (first: unknown[], second: unknown[]): boolean =>
  first.some(value => isInArray(value, second));

export const isInArray = (value: unknown, array: unknown[]): boolean => array.some(each => each === value);

/**
 * Whether an article of this category counts in its author's numbers of articles and words. Homework counts only if
 * `privacy` is false, not if it is missing.
 */
export const isCommonOriginalFeed = (feed: {category?: string; subCategory?: string; privacy?: boolean}): boolean =>
  !feed.category || (feed.category === 'originalFeed' && (feed.subCategory !== 'homework' || feed.privacy === false));
