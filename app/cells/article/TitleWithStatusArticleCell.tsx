import {memo} from 'react';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import type {ActionParams} from '@/packages/common/params';
import {perform} from '../perform';
import type {ArticleCellProps} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    deleteFeedFav?: (params: ActionParams<{feedId: string}>) => Promise<unknown>;
  }
}

/** Articles of a profile, of the favourites and of the latest ones. */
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
      // when the backend only refuses, the article leaves the list all the same: no failure to tell of
      const onFailed = () => showToast({text: '取消收藏失败'});
      const params = {feedId: feed?.id ?? '', userId: activeUserId, onFailed};
      perform(operations?.deleteFeedFav, params, {success: '取消收藏成功'});
    },
  });

const sheet = {0: removeFavourite};
