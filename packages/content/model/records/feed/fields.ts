import type {At} from '@/packages/common/contract/feedShapes';
import {list, object, words} from '@/packages/common/kinds';

export {fieldsOf} from '@/packages/common/fields';

/** Somebody who is named in a text with "@". */
export const mention = object<At>({id: words, nickname: words});
export const mentions = list(mention);

/** An object of the client library: its stored fields with the id and dates that it carries itself. */
export const storedFields = (object: any): {[field: string]: any} => ({
  ...object?.attributes,
  objectId: object?.id,
  createdAt: object?.createdAt,
  updatedAt: object?.updatedAt,
});
