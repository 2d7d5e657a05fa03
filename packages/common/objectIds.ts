/** The id of a backend object, a pointer or a list that begins with one; a text counts as an id itself. */
export function getObjectId(value: any): string | undefined {
  if (!value) return undefined;
  const object = Array.isArray(value) ? value[0] : value;
  return hasObjectId(object) || (typeof object === 'object' || Array.isArray(value) ? undefined : object);
}

/** The id that an object carries; a text carries none. */
export const hasObjectId = (value: any): string | undefined => value?.objectId || value?.id || undefined;

/** The ids of a list of objects or pointers; what has none is left out. */
export const getIdArray = (values?: any[]): string[] =>
  Array.isArray(values) ? values.map(value => value && (value.id || value.objectId)).filter(Boolean) : [];

export const removeNullTags = (tags?: string[]): string[] =>
  Array.isArray(tags) ? tags.filter(tag => typeof tag === 'string' && tag.length > 0) : [];
