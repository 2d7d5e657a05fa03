import {cloudFile} from '@/packages/common/cloud/files';

export {getMimeTypeByUri} from '@/packages/common/cloud/files';

export interface UploadPayload {
  fileUri: string;
  fileName?: string;
  platform?: string;
  /** The field that the file's address is meant for; carried through. */
  propName?: string;
  onProgress?: (event: {loaded: number; total: number; percent: number}) => void;
}

export type Uploaded<P = UploadPayload> = P & {savedPos: string};

/** Puts a file into the backend's storage; of a web address it only keeps a note. */
export async function uploadFile<P extends UploadPayload>(payload: P): Promise<Uploaded<P>> {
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

/** Stands in a field for a file that is to be uploaded. */
const isFile = (value: any): value is FileMarker => value?.type === 'file' && Boolean(value.fileUri);

/** One payload for each field of an object that holds a file. */
export const getUploadFilePayload = (object: object, platform = 'web'): (UploadPayload & {propName: string})[] =>
  Object.entries(object).flatMap(([propName, value]) =>
    isFile(value) ? [{propName, platform, fileUri: value.fileUri, fileName: value.fileName}] : [],
  );
