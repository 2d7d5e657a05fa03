import {KEEPS_TRACES} from '@/app/cells/article/ownArticles';
import {DeleteDialogBody} from '../../Common/DeleteDialogBody';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedDeleteDialogBodyProps extends Partial<FeedDetailProps> {
  /** Hears whether the timeline entries shall go too. */
  selectCallback: (isSelect: boolean) => void;
}

/** Whether others reviewed, commented, forwarded or took in the article: then only its text can go. */
export const hasTraces = ({
  reviewCount = 0,
  totalCommentCount = 0,
  repostCount = 0,
  postedGroups,
}: Partial<FeedDetailProps>) =>
  reviewCount > 0 || totalCommentCount > 0 || repostCount > 0 || Boolean(postedGroups?.length);

export const FeedDeleteDialogBody = ({selectCallback, ...feed}: FeedDeleteDialogBodyProps) => (
  <DeleteDialogBody
    text={hasTraces(feed) ? KEEPS_TRACES : '确定要删除文章吗？该操作不可恢复'}
    selectCallback={feed.isCreator || feed.isSysAdmin ? selectCallback : undefined}
  />
);
