import type {Mention} from '@/packages/common/contract/feedShapes';
import {list, object, textOrEmpty} from '@/packages/common/schemas';

export {fieldsOf} from '@/packages/common/fields';

/** Schema of a user mentioned with "@" in a text. */
export const mention = object<Mention>({id: textOrEmpty, nickname: textOrEmpty});
export const mentions = list(mention);

/** The fields of an object of the backend library, including its id and dates. */
export const backendObjectFields = (object: any): {[field: string]: any} => ({
  ...object?.attributes,
  objectId: object?.id,
  createdAt: object?.createdAt,
  updatedAt: object?.updatedAt,
});
