import {type Begun, requireSender} from '@/packages/common/slices';
import {batchedUploadFiles, getUploadFilePayload} from '../api/upload';

/** The same objects, with the address of the uploaded file wherever a file stood. It fails when the sender has left meanwhile. */
export async function uploadFiles<T extends object[]>(begun: Begun, objects: [...T], platform?: string): Promise<T> {
  const uploadPayloads = objects.flatMap((object, index) =>
    getUploadFilePayload(object, platform).map(payload => ({...payload, index})),
  );
  if (!uploadPayloads.length) return objects;
  const uploaded = await batchedUploadFiles({uploadPayloads});
  requireSender(begun);
  return objects.map((object, index) => {
    const own = uploaded.filter(file => file.index === index);
    return {...object, ...Object.fromEntries(own.map(({propName, savedPos}) => [propName, savedPos]))};
  }) as T;
}
