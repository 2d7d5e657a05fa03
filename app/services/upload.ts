import {cloudFile} from '@/packages/common/cloud/files';
import {requireSameUser} from '@/packages/common/slices';
import {captureState} from './currentStore';

export {getMimeTypeByUri} from '@/packages/common/cloud/files';

type OnProgress = (progress: {percent: number}) => void;

export interface UploadPayload {
  /** The path of a file on the device, or a web URL. For a web URL nothing is uploaded: the backend only records it. */
  fileUri: string;
  fileName?: string;
  platform?: string;
  mime?: string;
  onProgress?: OnProgress;
}

export type Uploaded<P> = P & {savedPos: string};

/** Uploads a file; `savedPos` is its URL at the backend. Fails if the user has changed meanwhile. */
export async function uploadFile<P extends UploadPayload>(payload: P): Promise<Uploaded<P>> {
  const {onProgress} = payload;
  const atStart = captureState();
  const file = await cloudFile(payload);
  const saved = await file.save({onprogress: onProgress && inSteps(onProgress)});
  // otherwise the caller would save the file for the next user
  requireSameUser(atStart);
  return {...payload, savedPos: saved.url()};
}

/** Uploads all files at the same time; the progress is their average. */
export function batchedUploadFiles<P extends UploadPayload>({
  uploadPayloads,
  onProgress,
}: {
  uploadPayloads: P[];
  onProgress?: OnProgress;
}): Promise<Uploaded<P>[]> {
  const percents = uploadPayloads.map(() => 0);
  const report = inSteps(progress => onProgress?.(progress));
  const upload = (payload: P, index: number) =>
    uploadFile({
      ...payload,
      onProgress({percent}) {
        percents[index] = percent;
        report({percent: percents.reduce((sum, each) => sum + each, 0) / percents.length});
      },
    });
  return Promise.all(uploadPayloads.map(upload));
}

const STEP = 2;
const NEARLY_DONE = 98;

/** Reports progress only in steps of more than 2 percent, but always from 98 percent on. */
function inSteps(onProgress: OnProgress): OnProgress {
  let last = 0;
  return ({percent}) => {
    if (percent - last <= STEP && percent < NEARLY_DONE) return;
    last = percent;
    onProgress({percent});
  };
}

/** Finds the fields of an object that hold a file: `{type: 'file', fileUri, fileName}`. */
export const getUploadFilePayload = (object: Record<string, any>, platform: string) =>
  Object.entries(object)
    .filter(([, value]) => value?.type === 'file')
    .map(([propName, {fileUri, fileName}]) => ({propName, platform, fileUri, fileName}));
