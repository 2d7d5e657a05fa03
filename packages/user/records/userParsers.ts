import {getIdArray, getObjectId} from '@/packages/common/objectIds';

type Fields = Record<string, unknown>;

/** Says for a key of a backend object which field it becomes; undefined keeps its name. */
type Rename = (key: string, value: any) => [field: string, value: unknown] | undefined;

/** Backend objects come as objects of the client library or as plain ones. */
const jsonOf = (object: any): Fields => (typeof object?.toJSON === 'function' ? object.toJSON() : (object ?? {}));

const isId = (key: string) => key === 'objectId' || key === 'id';

/** The fields of a record that a backend object holds, and no others. */
const parserOf =
  (rename: Rename) =>
  (object: unknown, template: Fields): any => {
    const fields: Fields = {};
    for (const [key, value] of Object.entries(jsonOf(object))) {
      const [field, parsed] = isId(key) ? ['id', value] : (rename(key, value) ?? [key, value]);
      if (field in template) fields[field] = parsed;
    }
    return fields;
  };

export const parseUserInfoPureObject = parserOf((key, value) => {
  if (key === 'mobilePhoneNumber') return ['phone', value];
  if (key === 'detail' && value) return ['detailId', value.id || value.objectId];
  return undefined;
});

export const parseUserDetailPureObject = parserOf((key, value) => {
  if (key.endsWith('Cnt')) return [key.replace(/Cnt$/, 'Count'), value];
  if (key === 'group') return ['groups', getIdArray(value)];
  return undefined;
});

export const parseIntegralDetailPureObject = parserOf((key, value) =>
  key === 'user' ? ['userId', getObjectId(value)] : undefined,
);

export const parseStarPureObject = parserOf(() => undefined);
