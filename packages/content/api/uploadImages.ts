import {getClientInfo} from '@/packages/common/cloud/run';
import {batchedUploadFiles} from '@/packages/user/api/upload';

/** Uploads pictures and returns their URLs in the same order. */
export async function uploadImages({images, platform}: {images?: unknown; platform?: string}): Promise<string[]> {
  const uris: string[] = Array.isArray(images) ? images.filter(Boolean) : [];
  const uploadPayloads = uris.map(fileUri => ({fileUri, platform: platform ?? getClientInfo().platform}));
  return (await batchedUploadFiles({uploadPayloads})).map(({savedPos}) => savedPos);
}

export {batchedUploadFiles as batchedUploadFiles_2, getUploadFilePayload} from '@/packages/user/api/upload';
