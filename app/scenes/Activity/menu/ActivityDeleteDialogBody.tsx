import {DeleteDialogBody} from '../../Common/DeleteDialogBody';

export interface UserContentCounts {
  articleCount?: number;
  commentCount?: number;
}

interface ActivityDeleteDialogBodyProps extends UserContentCounts {
  /** Called when the user changes his choice: true to delete the timeline entries, too. */
  selectCallback: (isSelect: boolean) => void;
}

const KEEPS_USER_CONTENT = '活动已有用户留言或投稿，为保证平台体验和保护其他用户的内容\n该操作仅删除活动正文内容';

/** Whether users have contributed articles or commented. If so, only the activity's own text can be deleted. */
export const hasUserContent = ({articleCount = 0, commentCount = 0}: UserContentCounts) =>
  articleCount > 0 || commentCount > 0;

export const ActivityDeleteDialogBody = ({selectCallback, ...counts}: ActivityDeleteDialogBodyProps) => (
  <DeleteDialogBody
    text={hasUserContent(counts) ? KEEPS_USER_CONTENT : '确定要删除活动吗？该操作不可恢复'}
    selectCallback={selectCallback}
  />
);
