import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {whileLoading} from '@/app/components/overlays/whileLoading';
import {currentScene, open} from '@/app/router';
import {whileHere} from '@/app/services/currentStore';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import type {Plain} from '@/packages/common/plain';
import type {fetchFeedTraces} from '@/packages/content/actions/feedRemoval';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';
import {MenuPublicPublish} from './ArticleMenuItems';

type Published = Partial<Pick<Plain<FeedFields>, 'id' | 'tags' | 'ctrbTags'>>;

/** There the author chooses where the article goes, and with that it becomes public. */
export const openPublicPublish = ({id, tags, ctrbTags}: Published, callbacks: object = {}) =>
  open('SUBMISSION_MANAGER', {source: MenuPublicPublish.type, feedId: id, tags, ctrbTags, ...callbacks});

export const askToPublish = (feed: Published) =>
  showDialog({
    headerText: '公开发布',
    bodyText: '文章公开发布后不可再转为私密，是否继续？',
    onConfirm: () => openPublicPublish(feed),
  });

/** Said before an article goes on which others wrote, or which they took in. */
export const KEEPS_TRACES = '该文已被投稿或已有点评评论，为保证平台体验和保护其他用户的内容，该操作仅删除文章正文内容';

type Traces = Awaited<ReturnType<ReturnType<typeof fetchFeedTraces>>>;

/** Whether others wrote below an article, forwarded it or took it in: that stays when the article goes. */
export const isShared = ({homeworkOwners, postedGroups, ...feed}: Partial<Traces> & {commentCount?: number}) =>
  [feed.reviewCount, feed.commentCount, feed.totalCommentCount, feed.repostCount].some(count => Number(count) > 0) ||
  Boolean(homeworkOwners?.length || postedGroups?.length);

/** Others may have come since the page was loaded: then `askAgain` gets what they did. */
export const askToDestroyUnshared = (
  fetchTraces: ((params: {feedId: string}) => unknown) | undefined,
  feedId: string,
  destroy: () => unknown,
  askAgain: (traces: Traces) => unknown,
) =>
  askToDestroy(async () => {
    if (!fetchTraces) return;
    const scene = currentScene()?.id;
    const traces: Outcome | undefined = await whileHere(whileLoading(outcome(fetchTraces, {feedId})));
    if (!traces) return;
    if (traces.ok && isShared(traces.value)) {
      // over another page nobody would know what is meant
      return currentScene()?.id === scene ? askAgain(traces.value) : showToast({text: '删除失败'});
    }
    // what is gone already is as good as deleted
    return traces.ok || isFeedGone(traces.error) ? destroy() : showToast({text: '删除失败'});
  });

export const askToDestroy = (onConfirm: () => void) =>
  showDialog({
    headerText: '小提示',
    bodyText: '彻底删除会删除正文内容及\n文章下方的点评和评论\n且无法找回',
    confirmText: '确认删除',
    onConfirm,
  });
