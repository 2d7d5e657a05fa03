import {memo, type RefObject, useCallback} from 'react';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import {CommentsUnder, type CommentsUnderProps} from './CommentsUnder';
import {TalkHeader} from './TalkSection';

interface FeedCommentListProps extends Omit<CommentsUnderProps, 'from' | 'header' | 'getListRef'> {
  commentCount?: number;
  /** The author, whom a new comment answers. */
  creatorId?: string;
  nickname?: string;
  anonymousFlag?: boolean;
  /** Then it isn't forwarded, with a comment neither. */
  privacy?: boolean;
  activeUserId?: string;
  /** Lets the page ask for more. */
  list: RefObject<RefreshListViewHandle | null>;
}

const FROM = {source: 'feedDetail', subSource: 'comment', objectId: ''};

/** What readers say of an article. */
export const FeedCommentList = memo(({list, ...props}: FeedCommentListProps) => {
  const getListRef = useCallback(
    (attached: RefreshListViewHandle | null) => {
      list.current = attached;
    },
    [list],
  );
  return <CommentsUnder {...props} from={FROM} getListRef={getListRef} header={<Header {...props} />} />;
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
    <TalkHeader text={`${Math.max(commentCount, 0)}条评论`} button={{text: '发评论', analPayload, onPress: write}} />
  );
}
