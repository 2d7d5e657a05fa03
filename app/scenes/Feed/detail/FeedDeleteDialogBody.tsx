import {isUsedByOthers, PARTIAL_DELETION_TEXT} from '@/app/cells/article/ownArticles';
import {DeleteDialogBody} from '../../Common/DeleteDialogBody';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedDeleteDialogBodyProps extends Partial<FeedDetailProps> {
  /** Called with whether to delete the timeline entries, too. */
  selectCallback: (isSelect: boolean) => void;
}

export const FeedDeleteDialogBody = ({selectCallback, ...feed}: FeedDeleteDialogBodyProps) => (
  <DeleteDialogBody
    text={isUsedByOthers({...feed, homeworkOwners: []}) ? PARTIAL_DELETION_TEXT : '确定要删除文章吗？该操作不可恢复'}
    selectCallback={feed.isCreator || feed.isSysAdmin ? selectCallback : undefined}
  />
);
