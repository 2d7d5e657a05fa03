import {memo, type RefObject, useCallback} from 'react';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import {ArticleComments, type ArticleCommentsProps} from './ArticleComments';
import {DiscussionHeader} from './DiscussionSection';

interface FeedCommentListProps extends Omit<ArticleCommentsProps, 'from' | 'header' | 'getListRef'> {
  commentCount?: number;
  /** The author, to whom a new comment is addressed. */
  creatorId?: string;
  nickname?: string;
  anonymousFlag?: boolean;
  /** If true, the form for a new comment doesn't offer to forward the article. */
  privacy?: boolean;
  activeUserId?: string;
  /** Set to the list, so that the page can load more comments. */
  list: RefObject<RefreshListViewHandle | null>;
}

const FROM = {source: 'feedDetail', subSource: 'comment', objectId: ''};

export const FeedCommentList = memo(({list, ...props}: FeedCommentListProps) => {
  const getListRef = useCallback(
    (attached: RefreshListViewHandle | null) => {
      list.current = attached;
    },
    [list],
  );
  return <ArticleComments {...props} from={FROM} getListRef={getListRef} header={<Header {...props} />} />;
});

function Header({
  commentCount = 0,
  feedId,
  creatorId,
  nickname,
  anonymousFlag,
  privacy,
  activeUserId,
  ...props
}: Omit<FeedCommentListProps, 'list'>) {
  const write = () => {
    if (!activeUserId) return open('LOGIN_VIEW');
    const replyToName = anonymousFlag ? ANONYMOUS_NICK_NAME : nickname;
    props.onOpenComment?.({type: 'feed', id: feedId, replyTo: creatorId, replyToName, showRepost: !privacy});
  };
  const analPayload = {code: 60211, event: '文章详情-发表评论'};
  return (
    <DiscussionHeader
      text={`${Math.max(commentCount, 0)}条评论`}
      button={{text: '发评论', analPayload, onPress: write}}
    />
  );
}
