/** The id of a backend object, a pointer or the first entry of a list. A string counts as the id itself. */
export function getObjectId(value: any): string | undefined {
  if (!value) return undefined;
  const object = Array.isArray(value) ? value[0] : value;
  return hasObjectId(object) || (typeof object === 'object' || Array.isArray(value) ? undefined : object);
}

/** The id of an object or pointer; undefined for a string. */
export const hasObjectId = (value: any): string | undefined => value?.objectId || value?.id || undefined;

/** The ids of a list of objects or pointers; entries without an id are left out. */
export const getIdArray = (values?: any[]): string[] =>
  Array.isArray(values) ? values.map(value => value && (value.id || value.objectId)).filter(Boolean) : [];

export const removeNullTags = (tags?: string[]): string[] =>
  Array.isArray(tags) ? tags.filter(tag => typeof tag === 'string' && tag.length > 0) : [];
