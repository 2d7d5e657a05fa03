import {memo} from 'react';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import type {ActionParams} from '@/packages/common/params';
import {runWithToast} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    deleteFeedFav?: (params: ActionParams<{feedId: string}>) => Promise<unknown>;
  }
}

/** An article in a profile, in the user's favourites, or in the list of the newest articles. */
const TitleWithStatusArticleCell = memo((cell: ArticleCellProps) => {
  const {feed, config} = cell;
  return (
    <CompactArticle cell={cell} pubTime={config?.showCommentTime ? feed?.replyTime : feed?.pubTime} sheet={sheet} />
  );
});
export default TitleWithStatusArticleCell;

const removeFavourite = ({feed, activeUserId, operations}: ArticleCellProps) =>
  showDialog({
    headerText: '提示',
    bodyText: '确认取消收藏吗?',
    onConfirm: () => {
      // `onFailed` isn't called if the backend refuses: the article leaves the list all the same, so no toast is needed
      const onFailed = () => showToast({text: '取消收藏失败'});
      const params = {feedId: feed?.id ?? '', userId: activeUserId, onFailed};
      runWithToast(operations?.deleteFeedFav, params, {success: '取消收藏成功'});
    },
  });

const sheet = {0: removeFavourite};
