import {useRef, useState} from 'react';
import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {getRoutes, open, popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {outcome} from '@/packages/common/outcome';
import type {PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import {addedTags, warnOfEndedContests} from '../endedContests';
import {useSubmit} from '../useSubmit';

export type SubmissionProps = SceneProps['SUBMISSION_MANAGER'] &
  Pick<PublishProvidedProps, 'updateFeedTags' | 'updateFeedPrivacyStatus'>;

/** Sends the chosen groups: with a new text, for a published article, or to make a private one public. */
export function useSubmission(props: SubmissionProps, chosen: () => string[]) {
  const {source, feedId = '', tags = [], handlePublish, successCallback, failCallback} = props;
  const scene = useScene();
  const [routeBelow] = useState(() => getRoutes().at(-2)?.routeName);
  const {isSubmitting, begin, end} = useSubmit();
  const knownTags = useRef([props.ctrbTags ?? []]);

  const fail = (text: string, error: unknown) => {
    const reason = failureText(error, undefined);
    failCallback?.();
    // shown even with a `failCallback`, whose own toast says only that the change has failed
    if (reason || !failCallback) showToast({text: reason ?? text});
  };

  const changeContributions = async (ctrbTags: string[]) => {
    const result = await outcome(props.updateFeedTags, {feedId, ctrbTags, knownTags: knownTags.current});
    const isOpen = end();
    if (result.ok) warnOfEndedContests(feedId, addedTags(ctrbTags, props.ctrbTags ?? []));
    if (!isOpen) return;
    if (!result.ok) return fail('选择标签投稿失败！', result.error);
    if (successCallback) return successCallback();
    showToast({text: '选择标签投稿成功！', type: 'success'});
    popIfShowing(scene.id);
  };

  const makePublic = async (ctrbTags: string[]) => {
    const params = {platform: osName, privacy: false as const, feedId, ctrbTags, knownTags: knownTags.current};
    const result = await outcome(props.updateFeedPrivacyStatus, params);
    const isOpen = end();
    if (!result.ok) return fail('公开发布文章失败！', result.error);
    warnOfEndedContests(feedId, ctrbTags);
    if (!isOpen) return;
    if (successCallback) return successCallback(result.value);
    const {point = 0} = result.value;
    showToast({text: `文章公开发布成功！${point > 0 ? `积分+${point}` : ''}`, type: 'success'});
    if (routeBelow === 'FEED_DETAIL') popIfShowing(scene.id);
    else if (scene.isShowing()) {
      open('FEED_DETAIL', {feedType: 'article', feedId, tags, ctrbTags, popActionName: routeBelow});
    }
  };

  const submit = () => {
    if (!begin()) return;
    const ctrbTags = chosen();
    knownTags.current = [...knownTags.current, ctrbTags];
    if (source === 'submissionManager') changeContributions(ctrbTags);
    else if (source === 'publicPublish') makePublic(ctrbTags);
    else if (handlePublish) handlePublish({tags, ctrbTags, privacy: false, callback: () => void end()});
    else end();
  };
  return {isSubmitting, submit};
}
