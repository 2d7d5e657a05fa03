import {batchedUploadFiles} from '../api/upload';

type Fields = Record<string, any>;

/** Stands in a field for a file that is to be uploaded. */
const isFile = (value: any): value is {type: 'file'; fileUri: string} => value?.type === 'file';

/** The same objects, with the address of the uploaded file wherever a file stood. */
export async function uploadFiles<T extends Fields[]>(objects: [...T], platform = 'web'): Promise<T> {
  const uploadPayloads = objects.flatMap((object, index) =>
    Object.entries(object)
      .filter(([, value]) => isFile(value))
      .map(([propName, {fileUri}]) => ({index, propName, platform, fileUri})),
  );
  if (!uploadPayloads.length) return objects;
  const uploaded = await batchedUploadFiles({uploadPayloads});
  return objects.map((object, index) => {
    const own = uploaded.filter(file => file.index === index);
    return {...object, ...Object.fromEntries(own.map(({propName, savedPos}) => [propName, savedPos]))};
  }) as T;
}
