import {DeleteDialogBody} from '../../Common/DeleteDialogBody';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedDeleteDialogBodyProps extends Partial<FeedDetailProps> {
  /** Hears whether the timeline entries shall go too. */
  selectCallback: (isSelect: boolean) => void;
}

const KEEPS_TRACES = '该文已被投稿或已有点评评论，为保证平台体验和保护其他用户的内容，该操作仅删除文章正文内容';

/** Whether others reviewed, commented or took in the article: then only its text can go. */
export const hasTraces = ({reviewCount = 0, totalCommentCount = 0, postedGroups}: Partial<FeedDetailProps>) =>
  reviewCount > 0 || totalCommentCount > 0 || Boolean(postedGroups?.length);

export const FeedDeleteDialogBody = ({selectCallback, ...feed}: FeedDeleteDialogBodyProps) => (
  <DeleteDialogBody
    text={hasTraces(feed) ? KEEPS_TRACES : '确定要删除文章吗？该操作不可恢复'}
    selectCallback={feed.isCreator || feed.isSysAdmin ? selectCallback : undefined}
  />
);
