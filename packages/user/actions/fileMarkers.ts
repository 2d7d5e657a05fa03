import {batchedUploadFiles, getUploadFilePayload} from '../api/upload';

/** The same objects, with the address of the uploaded file wherever a file stood. */
export async function uploadFiles<T extends object[]>(objects: [...T], platform?: string): Promise<T> {
  const uploadPayloads = objects.flatMap((object, index) =>
    getUploadFilePayload(object, platform).map(payload => ({...payload, index})),
  );
  if (!uploadPayloads.length) return objects;
  const uploaded = await batchedUploadFiles({uploadPayloads});
  return objects.map((object, index) => {
    const own = uploaded.filter(file => file.index === index);
    return {...object, ...Object.fromEntries(own.map(({propName, savedPos}) => [propName, savedPos]))};
  }) as T;
}
