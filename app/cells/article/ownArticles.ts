import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {currentScene, open} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import type {Plain} from '@/packages/common/plain';
import type {fetchFeedUsage} from '@/packages/content/actions/feedRemoval';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';
import {MenuPublicPublish} from './ArticleMenuItems';

type Published = Partial<Pick<Plain<FeedFields>, 'id' | 'tags' | 'ctrbTags'>>;

/** Opens the page where the author chooses groups for the article. Submitting it makes the article public. */
export const openPublicPublish = ({id, tags, ctrbTags}: Published, callbacks: object = {}) =>
  open('SUBMISSION_MANAGER', {source: MenuPublicPublish.type, feedId: id, tags, ctrbTags, ...callbacks});

export const askToPublish = (feed: Published) =>
  showDialog({
    headerText: '公开发布',
    bodyText: '文章公开发布后不可再转为私密，是否继续？',
    onConfirm: () => openPublicPublish(feed),
  });

/** Asked before deleting an article that others have commented on or that groups contain. */
export const PARTIAL_DELETION_TEXT =
  '该文已被投稿或已有点评评论，为保证平台体验和保护其他用户的内容，该操作仅删除文章正文内容';

type FeedUsage = Awaited<ReturnType<ReturnType<typeof fetchFeedUsage>>>;

/** Whether others have commented on the article, forwarded it or added it to groups: then only its text is deleted. */
export const isUsedByOthers = ({homeworkOwners, postedGroups, ...feed}: Partial<FeedUsage> & {commentCount?: number}) =>
  [feed.reviewCount, feed.commentCount, feed.totalCommentCount, feed.repostCount].some(count => Number(count) > 0) ||
  Boolean(homeworkOwners?.length || postedGroups?.length);

/**
 * Asks before destroying an article. If `isUsedByOthers` has become true since the page was loaded, `askAgain` is called
 * instead of `destroy`.
 */
export const confirmDeletionIfUnused = (
  fetchUsage: ((params: {feedId: string}) => unknown) | undefined,
  feedId: string,
  destroy: () => unknown,
  askAgain: (usage: FeedUsage) => unknown,
) =>
  confirmDeletion(async () => {
    if (!fetchUsage) return;
    const scene = currentScene()?.id;
    const usage: Outcome | undefined = await ifSameUser(withLoadingOverlay(outcome(fetchUsage, {feedId})));
    if (!usage) return;
    if (usage.ok && isUsedByOthers(usage.value)) {
      // a user who has opened another page meanwhile wouldn't understand the question there
      return currentScene()?.id === scene ? askAgain(usage.value) : showToast({text: '删除失败'});
    }
    // destroying an article that is already gone succeeds, and removes it from the list
    return usage.ok || isFeedGone(usage.error) ? destroy() : showToast({text: '删除失败'});
  });

export const confirmDeletion = (onConfirm: () => void) =>
  showDialog({
    headerText: '小提示',
    bodyText: '彻底删除会删除正文内容及\n文章下方的点评和评论\n且无法找回',
    confirmText: '确认删除',
    onConfirm,
  });
