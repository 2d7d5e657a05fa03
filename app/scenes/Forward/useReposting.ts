import {useRef} from 'react';
import {failureText} from '@/app/cells/runWithToast';
import type {AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {showToast} from '@/app/components/overlays/Toast';
import {closeSceneAfterDelay, useSubmitOnce} from '@/app/components/useSubmitOnce';
import {useScene} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {FeedRepostProvidedProps} from '@/packages/content/containers/FeedRepostContainer';
import type {ForwardProps} from './scenes';

const CLOSES_AFTER = 10;

const report = (code: number, event: string) => collectStatDatas({code, event});

function reportFromArticle(message: string, isSynced: boolean) {
  if (message && isSynced) report(60401, '文章详情-转发同时评论给原文提交量');
  else if (message) report(60303, '文章详情-点击有转发内容提交');
  report(60302, '文章详情-点击转发提交');
}

/** Forwards the article with the typed message, which stays in the field until the request succeeds. */
export function useReposting(
  {feed, groupId, repostType, forwardCallback, analyticeFrom, repostFeed}: ForwardProps & FeedRepostProvidedProps,
  input: {readonly current: AtMentionInputHandle | null},
) {
  const {id: scene} = useScene();
  /** Whether the message is posted as a comment, too. */
  const isSynced = useRef(false);

  const {isSending, send} = useSubmitOnce(async () => {
    const field = input.current;
    if (!field) return;
    const {content: message, atUserActiveList} = field;
    const syncToCommentFlag = isSynced.current;
    if (syncToCommentFlag && !message) return showToast({text: '请输入分享理由'});
    // the field limits typing, but a mention that is inserted can exceed the limit
    if (message.length > MAX_LENGTHS.repost) return showToast({text: '同学，你话太多了'});
    if (analyticeFrom === 'feedDetail') reportFromArticle(message, syncToCommentFlag);
    field.textInput?.blur();
    let error: unknown;
    const onFailed = (given: unknown) => {
      error = given;
    };
    const answer = await repostFeed({
      feedId: feed.id ?? '',
      message,
      syncToCommentFlag,
      atUsers: atUserActiveList.map(({id, nickname = ''}) => ({id, nickname})),
      ...(groupId && {groupId}),
      ...(repostType && {repostType}),
      onFailed,
    }).catch(onFailed);
    if (!answer) return showToast({text: failureText(error, '转发失败')});
    if (answer.code !== 0) return;
    field.cleanTextInput();
    showToast({text: answer.message || '转发成功', type: 'success'});
    forwardCallback?.(syncToCommentFlag);
    return closeSceneAfterDelay(CLOSES_AFTER, scene);
  });

  const setSync = (value: boolean) => {
    isSynced.current = value;
  };
  return {isSending, send, setSync};
}
