import {memo} from 'react';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import type {DateInput} from '@/app/services/times';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {runWithToast} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    /** With `active: 2`, deletes only the text: reviews and comments stay. */
    deleteFeed?: (params: ActionParams<ParamsOf<'wexaDeleteFeed'>>) => unknown;
  }
}

interface Row extends ArticleCellProps {
  pubTime?: DateInput;
}

const remove = ({feed, operations}: ArticleCellProps) =>
  showDialog({
    headerText: '提示',
    bodyText: '确认删除文章吗？?',
    onConfirm: () => {
      withLoadingOverlay(
        runWithToast(
          operations?.deleteFeed,
          {feedId: feed?.id ?? '', active: 2},
          {success: '删除成功', failure: '删除失败'},
        ),
      );
    },
  });

const sheet = {0: remove};

/** One of the user's own public articles, or a notice of a class. */
export const PublicArticleCell = memo((cell: Row) => (
  <CompactArticle cell={cell} pubTime={cell.pubTime} sheet={cell.feed?.active === 1 ? sheet : undefined} />
));
export default PublicArticleCell;
