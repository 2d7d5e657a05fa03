import {cloudFile} from '@/packages/common/cloud/files';

export {getMimeTypeByUri} from '@/packages/common/cloud/files';

export interface UploadPayload {
  fileUri: string;
  fileName?: string;
  platform?: string;
  /** The field that will get the file's URL. It is returned with the result. */
  propName?: string;
  onProgress?: (event: {loaded: number; total: number; percent: number}) => void;
}

export type UploadedFile<P = UploadPayload> = P & {savedPos: string};

/** Uploads a file to the backend's storage. A web URL is only registered there. */
export async function uploadFile<P extends UploadPayload>(payload: P): Promise<UploadedFile<P>> {
  const file = await cloudFile(payload);
  const saved = await file.save({onprogress: payload.onProgress});
  return {...payload, savedPos: saved.url()};
}

export const batchedUploadFiles = <P extends UploadPayload>({uploadPayloads}: {uploadPayloads: P[]}) =>
  Promise.all(uploadPayloads.map(uploadFile));

interface FileMarker {
  type: 'file';
  fileUri: string;
  fileName?: string;
}

const isFile = (value: any): value is FileMarker => value?.type === 'file' && Boolean(value.fileUri);

/** Returns one upload for each field of `object` that contains a file. */
export const getUploadFilePayload = (object: object, platform = 'web'): (UploadPayload & {propName: string})[] =>
  Object.entries(object).flatMap(([propName, value]) =>
    isFile(value) ? [{propName, platform, fileUri: value.fileUri, fileName: value.fileName}] : [],
  );
