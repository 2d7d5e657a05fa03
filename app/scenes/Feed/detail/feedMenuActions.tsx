import {askToPublish, confirmDeletion, confirmDeletionIfUnused, isUsedByOthers} from '@/app/cells/article/ownArticles';
import {failureText, runWithToast} from '@/app/cells/runWithToast';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {sharePage} from '@/app/components/share/sharePage';
import {Categories} from '@/app/constants/AppConfigTables';
import {osName} from '@/app/platform/os';
import {currentScene, open, pop} from '@/app/router';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {outcome} from '@/packages/common/outcome';
import {editPublished} from '../../Common/editPublished';
import {openReviewWriting} from '../../Review/openReviewWriting';
import type {MenuItem} from './createMenus';
import {FeedDeleteDialogBody} from './FeedDeleteDialogBody';
import type {FeedDetailProps} from './feedDetailProps';

type Act = (feed: FeedDetailProps) => unknown;

const success = (text: string) => showToast({text, type: 'success'});

/** Closes the article's page, if it is still showing, and the publishing pages below it. */
const closePage = (sceneId?: string) => {
  if (sceneId === currentScene()?.id) pop({currentScene: 'FEED_DETAIL'});
};

const remove: Act = feed => {
  const {feedId, deleteFeed, privacy} = feed;
  const scene = currentScene()?.id;
  // an administrator deletes only the text: if he destroyed the whole article, its author could publish it again
  if (feed.isCreator && !isUsedByOthers(feed)) {
    return confirmDeletionIfUnused(
      feed.fetchFeedUsage,
      feedId,
      () => destroy(feed, scene),
      usage => remove({...feed, ...usage}),
    );
  }
  let deleteTimelineFlag = false;
  const selectCallback = (isSelect: boolean) => {
    deleteTimelineFlag = isSelect;
  };
  showDialog({
    headerText: '小提示',
    bodyView: () => <FeedDeleteDialogBody {...feed} selectCallback={selectCallback} />,
    onConfirm: async () => {
      const params = {platform: osName, feedId, active: 2, deleteTimelineFlag} as const;
      const result = await withLoadingOverlay(outcome(deleteFeed, params));
      if (!result.ok) return showToast({text: failureText(result.error, '删除失败')});
      success('删除成功');
      if (privacy || result.value?.isDestroy === true) closePage(scene);
    },
  });
};

async function destroy({feedId, creator, destroyFeed}: FeedDetailProps, scene?: string) {
  const texts = {success: '彻底删除成功', failure: '删除失败'};
  const deletion = runWithToast(destroyFeed, {feedId, creatorId: creator?.id ?? ''}, texts);
  if (await withLoadingOverlay(deletion)) closePage(scene);
}

const removeTopic: Act = ({feedId, deleteFeed}) =>
  showDialog({
    headerText: '删除话题',
    bodyText: '确定要删除话题吗？该操作不可恢复',
    onConfirm: () =>
      withLoadingOverlay(runWithToast(deleteFeed, {feedId, active: 0}, {success: '删除成功', failure: '删除失败'})),
  });

const manageContributions: Act = ({category, feedId, ctrbTags, tags, isGlobal}) =>
  category === Categories.NOTICE
    ? open('NOTICE_CONFIGURATION', {source: 'submissionManager', feedId, ctrbTags, isGlobal})
    : open('SUBMISSION_MANAGER', {
        source: 'submissionManager',
        feedId,
        ctrbTags,
        tags,
        disableCancelCtrbTags: true,
      });

const collect: Act = async ({feedId, activeUserId, addFeedFav}) => {
  const result = await outcome(addFeedFav, {platform: osName, feedId, userId: activeUserId});
  if (!result.ok) return showToast({text: failureText(result.error, '收藏失败')});
  const {point = 0} = result.value;
  success(point > 0 ? `收藏成功！积分+${point}` : '收藏成功');
};

const cancelCollection: Act = ({feedId, activeUserId, deleteFeedFav}) =>
  showDialog({
    headerText: '提示',
    bodyText: '确定要取消收藏该文章',
    onConfirm: () =>
      runWithToast(deleteFeedFav, {feedId, userId: activeUserId}, {success: '取消收藏成功', failure: '取消收藏失败'}),
  });

export const feedMenuActions: Record<MenuItem['type'], Act> = {
  commentArticle: openReviewWriting,
  editArticle: ({feedId}) => editPublished(feedId),
  editNotice: ({feedId}) => editPublished(feedId),
  deleteArticle: remove,
  deleteNotice: remove,
  destroyArticle(feed) {
    const scene = currentScene()?.id;
    confirmDeletion(() => void destroy(feed, scene));
  },
  deleteTopic: removeTopic,
  submissionManager: manageContributions,
  contributionManager: ({feedId}) => open('FEED_CONTRIBUTE_RECORD', {feedId}),
  publicPublish: askToPublish,
  reportArticle: ({feedId, title, creator}) =>
    open('CHOOSE_REASON', {feedId, feedTitle: title, feedOwnerId: creator?.id ?? ''}),
  collectionArticle: collect,
  cancelCollectionArticle: cancelCollection,
  shareArticle: ({feedId, title, abstract, cover}) =>
    sharePage({shareUrl: `/feed/${feedId}`, title, text: decodeEntities(abstract), picture: cover}),
};
