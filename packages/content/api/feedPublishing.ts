import {calling} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {count, flag, take, text} from '@/packages/common/kinds';
import {withName} from '../model/feed/textNames';
import {partsOf} from './parts';
import {uploadImages} from './uploadImages';

type Text<P> = Omit<P, 'cover'> & {
  platform?: string;
  /** By which all devices know it. */
  name?: string;
};

/** Publishes with the first of its pictures as cover. `check` may still stop it once they are uploaded. */
export async function postFeed({name, ...params}: Text<ParamsOf<'wexaPostFeed'>>, check?: () => void) {
  const [cover = ''] = await uploadImages(params);
  check?.();
  const answer = await runCloudFunc('wexaPostFeed', {...params, content: withName(params.content, name), cover});
  return {
    ...partsOf(answer, 'article', 'feed', 'status'),
    // a record can't tell what was left out from what is public
    privacy: flag.read(answer.feed?.privacy),
    point: take(count, answer.point),
    toastText: text.read(answer.toastText),
  };
}

/** A draft's cover stays where it is until the text is published. */
export async function postFeedDraft({name, ...params}: Text<ParamsOf<'wexaPostFeedDraft'>>) {
  const cover = (Array.isArray(params.images) && params.images[0]) || '';
  const answer = await runCloudFunc('wexaPostFeedDraft', {...params, content: withName(params.content, name), cover});
  return partsOf(answer, 'article', 'feed', 'status');
}

export const updateFeedAttrs = calling('wexaUpdateFeed');
export const deleteDraft = calling('wexaDeleteDraft');

export const postReview = calling('wexaPostReview', answer => ({
  ...partsOf(answer, 'article', 'review', 'feed', 'status'),
  point: take(count, answer.point),
}));
export const deleteReview = calling('wexaDeleteReview');
export const postReviewDraft = calling('wexaPostReviewDraft', answer => partsOf(answer, 'article', 'review', 'status'));
export const fetchFeedReviewDraft = calling('wexaFetchFeedReviewDraft', answer => partsOf(answer, 'article', 'review'));
