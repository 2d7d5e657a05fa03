import {isShared, KEEPS_TRACES} from '@/app/cells/article/ownArticles';
import {DeleteDialogBody} from '../../Common/DeleteDialogBody';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedDeleteDialogBodyProps extends Partial<FeedDetailProps> {
  /** Hears whether the timeline entries shall go too. */
  selectCallback: (isSelect: boolean) => void;
}

export const FeedDeleteDialogBody = ({selectCallback, ...feed}: FeedDeleteDialogBodyProps) => (
  <DeleteDialogBody
    text={isShared({...feed, homeworkOwners: []}) ? KEEPS_TRACES : '确定要删除文章吗？该操作不可恢复'}
    selectCallback={feed.isCreator || feed.isSysAdmin ? selectCallback : undefined}
  />
);
