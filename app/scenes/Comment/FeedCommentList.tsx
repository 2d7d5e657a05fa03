import {memo, type RefObject, useCallback, useState} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import type {CellOperations} from '@/app/components/lists/cell';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageConfig} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {PlaceholderComment} from '@/app/img';
import {open} from '@/app/router';
import {
  MemoizeCommentListContainer,
  type MemoizeCommentListGiven,
} from '@/packages/content/containers/MemoizeCommentListContainer';
import {NoTalk, TalkHeader} from './TalkSection';

type Operations = Pick<CellOperations, 'like' | 'unlike' | 'onOpenComment' | 'onOpenOperation'>;

interface FeedCommentListProps extends Operations {
  feedId: string;
  feedType?: string;
  title?: string;
  commentCount?: number;
  /** The author, whom a new comment answers. */
  creatorId?: string;
  nickname?: string;
  anonymousFlag?: boolean;
  activeUserId?: string;
  isLoading: boolean;
  /** The page loads the first comments. */
  load: {state: 'loading' | 'ready' | 'failed'; count: number};
  reload: () => void;
  /** Lets the page ask for more. */
  list: RefObject<RefreshListViewHandle | null>;
}

const FROM = {source: 'feedDetail', subSource: 'comment', objectId: ''};
const FIRST_PAGE = 10;

/** What readers say of an article. */
export const FeedCommentList = memo((props: FeedCommentListProps) => {
  const {feedId, feedType, title, isLoading, load, reload, list} = props;
  const {like, unlike, onOpenComment, onOpenOperation} = props;
  const getListRef = useCallback(
    (attached: RefreshListViewHandle | null) => {
      list.current = attached;
    },
    [list],
  );
  if (isLoading || load.state === 'loading') {
    return <Image source={PlaceholderComment} resizeMode="cover" style={styles.placeholder} />;
  }
  return (
    <View style={styles.block}>
      <Header {...props} />
      <MemoizeCommentListContainer
        // after a refresh the first page stands alone again
        key={load.count}
        component={Comments}
        parentInfo={{type: 'feed', id: feedId}}
        notifyPayload={{title, feedId, feedType}}
        from={FROM}
        getListRef={getListRef}
        pageConfig={{
          ...pageConfig,
          emptyView: () =>
            load.state === 'failed' ? <LoadFailedView reload={reload} /> : <NoTalk text="暂时还没有评论" />,
          listCellOpers: {
            like,
            unlike,
            deleteComment: 'deleteComment',
            deleteReview: 'deleteReview',
            onOpenComment,
            onOpenOperation,
          },
        }}
      />
    </View>
  );
});

const pageConfig: PageConfig = {
  listPropName: 'datas',
  hideSeperator: true,
  hideFooterNoMore: true,
  location: ListViewLocations.COMMENT_LIST,
  listCellProps: {
    parentInfo: 'parentInfo',
    notifyPayload: 'notifyPayload',
    haveDeleteCommentPerm: 'haveDeleteCommentPerm',
    haveDeleteReviewPerm: 'haveDeleteReviewPerm',
    from: 'from',
  },
};

interface CommentsProps extends MemoizeCommentListGiven {
  notifyPayload: object;
  from: object;
  getListRef: (attached: RefreshListViewHandle | null) => void;
  pageConfig: PageConfig;
}

/** The page has the first comments and scrolls them; further ones come when it, or the reader, asks. */
function Comments({pageConfig: config, ...props}: CommentsProps) {
  const [isLong, setLong] = useState(false);
  if (!isLong && props.datas.length >= FIRST_PAGE) setLong(true);
  return (
    <PageContent
      {...props}
      disableFetchDatas
      manuallyLoadMore
      disableRefreshControl
      scrollEnabled={false}
      pageConfig={{...config, hideFooter: !isLong}}
    />
  );
}

function Header({
  commentCount = 0,
  feedId,
  creatorId,
  nickname,
  anonymousFlag,
  activeUserId,
  ...props
}: FeedCommentListProps) {
  const write = () => {
    if (!activeUserId) return open('LOGIN_VIEW');
    const replyToName = anonymousFlag ? ANONYMOUS_NICK_NAME : nickname;
    props.onOpenComment?.({type: 'feed', id: feedId, replyTo: creatorId, replyToName, showRepost: true});
  };
  const analPayload = {code: 60211, event: '文章详情-发表评论'};
  return (
    <TalkHeader text={`${Math.max(commentCount, 0)}条评论`} button={{text: '发评论', analPayload, onPress: write}} />
  );
}

const styles = StyleSheet.create({
  block: {marginTop: 10, backgroundColor: Colors.white},
  placeholder: {marginTop: 10, width: PAGE_WIDTH, height: (PAGE_WIDTH * 396) / 750, backgroundColor: Colors.white},
});
