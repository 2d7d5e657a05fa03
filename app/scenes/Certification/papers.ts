import type {PickedImage} from '@/app/platform/imagePicker';
import {uploadFile} from '@/app/services/upload';

/** A picture that proves who somebody is. */
export interface Paper {
  /** Where it lies on the device; empty when it was handed in before. */
  path: string;
  /** Where it lies in the backend's storage, once it is there. */
  savedPos?: string;
  mime?: string;
  /** How much of it is uploaded. */
  percent: number;
}

export const MOST_PAPERS = 9;

export const handedIn = (savedPos: string): Paper => ({path: '', savedPos, percent: 100});
export const picked = ({path, mime}: PickedImage): Paper => ({path, mime, percent: 0});

/**
 * Uploads those that aren't yet, all at the same time, and answers every address. It ends when all have ended: what
 * came through in spite of a failure isn't sent a second time.
 */
export async function uploadPapers(papers: Paper[], onChange: (papers: Paper[]) => void): Promise<string[]> {
  const latest = [...papers];
  const change = (index: number, fields: Partial<Paper>) => {
    latest[index] = {...latest[index], ...fields};
    onChange([...latest]);
  };
  const upload = async ({path, mime, savedPos}: Paper, index: number) => {
    if (savedPos) return savedPos;
    try {
      const onProgress = ({percent}: {percent: number}) => change(index, {percent});
      const uploaded = await uploadFile({mime, fileUri: path, onProgress});
      change(index, {savedPos: uploaded.savedPos, percent: 100});
      return uploaded.savedPos;
    } catch (error) {
      change(index, {percent: 0});
      throw error;
    }
  };
  const uploads = papers.map(upload);
  await Promise.allSettled(uploads);
  return Promise.all(uploads);
}
