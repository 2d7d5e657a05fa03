import type {PickedImage} from '@/app/platform/imagePicker';
import {uploadFile} from '@/app/services/upload';

/** A picture of a document that proves who the teacher is. */
export interface Paper {
  /** The file on the device; empty for a picture of an earlier application. */
  path: string;
  /** The URL in the backend's storage, once it is uploaded. */
  savedPos?: string;
  mime?: string;
  /** Upload progress, 0 to 100. */
  percent: number;
}

export const MOST_PAPERS = 9;

export const paperFromUrl = (savedPos: string): Paper => ({path: '', savedPos, percent: 100});
export const paperFromImage = ({path, mime}: PickedImage): Paper => ({path, mime, percent: 0});

/**
 * Uploads all pictures that aren't stored yet at the same time, and returns the URLs of all pictures. If an upload
 * fails, the others still finish, so that a retry doesn't repeat them.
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
