import {requireSameUser, type StateAtStart} from '@/packages/common/slices';
import {batchedUploadFiles, getUploadFilePayload} from '../api/upload';

/**
 * Uploads the files in these objects, and returns the objects with URLs in their place. Fails if the user has signed
 * out meanwhile.
 */
export async function uploadFiles<T extends object[]>(
  atStart: StateAtStart,
  objects: [...T],
  platform?: string,
): Promise<T> {
  const uploadPayloads = objects.flatMap((object, index) =>
    getUploadFilePayload(object, platform).map(payload => ({...payload, index})),
  );
  if (!uploadPayloads.length) return objects;
  const uploaded = await batchedUploadFiles({uploadPayloads});
  requireSameUser(atStart);
  return objects.map((object, index) => {
    const own = uploaded.filter(file => file.index === index);
    return {...object, ...Object.fromEntries(own.map(({propName, savedPos}) => [propName, savedPos]))};
  }) as T;
}
