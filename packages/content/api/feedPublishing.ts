import {createCloudCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {count, flag, parse, text} from '@/packages/common/schemas';
import {withName} from '../model/feed/textNames';
import {parseParts} from './parts';
import {uploadImages} from './uploadImages';

type Text<P> = Omit<P, 'cover'> & {
  platform?: string;
  /** The name of the text on all devices, see `textNames.ts`. */
  name?: string;
};

/**
 * Publishes a text with its first picture as cover. `check` runs after the upload, and may throw to stop the
 * publication.
 */
export async function postFeed({name, ...params}: Text<ParamsOf<'wexaPostFeed'>>, check?: () => void) {
  const [cover = ''] = await uploadImages(params);
  check?.();
  const answer = await runCloudFunc('wexaPostFeed', {...params, content: withName(params.content, name), cover});
  return {
    ...parseParts(answer, 'article', 'feed', 'status'),
    // read from the response, because `Feed` has `privacy: false` even if the response lacks the field
    privacy: flag.read(answer.feed?.privacy),
    point: parse(count, answer.point),
    toastText: text.read(answer.toastText),
  };
}

/** Saves a draft. Its cover isn't uploaded before the text is published. */
export async function postFeedDraft({name, ...params}: Text<ParamsOf<'wexaPostFeedDraft'>>) {
  const cover = (Array.isArray(params.images) && params.images[0]) || '';
  const answer = await runCloudFunc('wexaPostFeedDraft', {...params, content: withName(params.content, name), cover});
  return parseParts(answer, 'article', 'feed', 'status');
}

export const updateFeedAttrs = createCloudCall('wexaUpdateFeed');
export const deleteDraft = createCloudCall('wexaDeleteDraft');

export const postReview = createCloudCall('wexaPostReview', answer => ({
  ...parseParts(answer, 'article', 'review', 'feed', 'status'),
  point: parse(count, answer.point),
}));
export const deleteReview = createCloudCall('wexaDeleteReview');
export const postReviewDraft = createCloudCall('wexaPostReviewDraft', answer =>
  parseParts(answer, 'article', 'review', 'status'),
);
export const fetchFeedReviewDraft = createCloudCall('wexaFetchFeedReviewDraft', answer =>
  parseParts(answer, 'article', 'review'),
);
