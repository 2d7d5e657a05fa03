import {useCallback, useRef} from 'react';
import type {CommentSheetOptions, CommentTarget} from '@/app/cells/comments/comment';
import type {CommentInputHandle} from '@/app/components/comment/CommentInputForm';
import type {CommentParent} from '@/app/components/comment/commentParent';
import {open} from '@/app/router';

/** Returns the ref for a page's comment input, and handlers that open the input and the menu of a comment. */
export function useCommenting(from: string, activeUserId?: string, withDetail = true) {
  const commentInput = useRef<CommentInputHandle>(null);
  const onOpenComment = useCallback(
    (parent: CommentParent) => {
      if (activeUserId) commentInput.current?.handleOpenCommentInput(parent);
      else open('LOGIN_VIEW');
    },
    [activeUserId],
  );
  const onOpenOperation = useCallback(
    (selectedItem?: CommentTarget, options?: CommentSheetOptions) =>
      open('COMMENT_OPERATION', {from, onOpenComment, selectedItem, withDetail, ...options}),
    [from, onOpenComment, withDetail],
  );
  return {commentInput, onOpenComment, onOpenOperation};
}
