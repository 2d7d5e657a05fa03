import {cloudFile} from '@/packages/common/cloud/files';
import {requireSender} from '@/packages/common/slices';
import {begin} from './currentStore';

export {getMimeTypeByUri} from '@/packages/common/cloud/files';

type OnProgress = (progress: {percent: number}) => void;

export interface UploadPayload {
  /** A file on the device, or a web address, of which only a note is kept. */
  fileUri: string;
  fileName?: string;
  platform?: string;
  mime?: string;
  onProgress?: OnProgress;
}

export type Uploaded<P> = P & {savedPos: string};

/** Puts a file into the backend's storage; `savedPos` is its address there. It fails when its sender has left meanwhile. */
export async function uploadFile<P extends UploadPayload>(payload: P): Promise<Uploaded<P>> {
  const {onProgress} = payload;
  const begun = begin();
  const file = await cloudFile(payload);
  const saved = await file.save({onprogress: onProgress && coarsely(onProgress)});
  // whoever asked would save it for the next person
  requireSender(begun);
  return {...payload, savedPos: saved.url()};
}

/** All at once. The progress is that of the whole. */
export function batchedUploadFiles<P extends UploadPayload>({
  uploadPayloads,
  onProgress,
}: {
  uploadPayloads: P[];
  onProgress?: OnProgress;
}): Promise<Uploaded<P>[]> {
  const percents = uploadPayloads.map(() => 0);
  const report = coarsely(progress => onProgress?.(progress));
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

/** Tells only of steps worth drawing, and of everything near the end. */
function coarsely(onProgress: OnProgress): OnProgress {
  let last = 0;
  return ({percent}) => {
    if (percent - last <= STEP && percent < NEARLY_DONE) return;
    last = percent;
    onProgress({percent});
  };
}

/** Finds the fields of an object that stand for a file: `{type: 'file', fileUri, fileName}`. */
export const getUploadFilePayload = (object: Record<string, any>, platform: string) =>
  Object.entries(object)
    .filter(([, value]) => value?.type === 'file')
    .map(([propName, {fileUri, fileName}]) => ({propName, platform, fileUri, fileName}));
