import type {ReactNode} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import type {CellOperations} from '@/app/components/lists/cell';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import type {PageConfig} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {Attribution} from '@/app/constants/attribution';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {PlaceholderComment} from '@/app/img';
import {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';
import {NoDiscussion} from './DiscussionSection';
import {type CommentListViewProps, EmbeddedComments} from './EmbeddedComments';

type Operations = Pick<CellOperations, 'like' | 'unlike' | 'onOpenComment' | 'onOpenOperation'>;

/** The state of the first comments, which the page loads. `count` is the number of successful loads. */
export interface CommentsLoadState {
  state: 'loading' | 'ready' | 'failed';
  count: number;
}

export interface ArticleCommentsProps extends Operations {
  feedId: string;
  feedType?: string;
  title?: string;
  from: Attribution;
  load: CommentsLoadState;
  reload: () => void;
  getListRef: (list: RefreshListViewHandle | null) => void;
  header: ReactNode;
}

/** The comments on an article, inside a page that scrolls. */
export function ArticleComments({
  feedId,
  feedType,
  title,
  from,
  load,
  reload,
  getListRef,
  ...props
}: ArticleCommentsProps) {
  const {header, like, unlike, onOpenComment, onOpenOperation} = props;
  if (load.state === 'loading') {
    return <Image source={PlaceholderComment} resizeMode="cover" style={styles.placeholder} />;
  }
  return (
    <View style={styles.block}>
      {header}
      <MemoizeCommentListContainer
        // remounts the list after a refresh, so that it shows only the first page again
        key={load.count}
        component={EmbeddedComments<CommentListViewProps>}
        disableFetchDatas
        parentInfo={{type: 'feed', id: feedId}}
        notifyPayload={{title, feedId, feedType}}
        from={from}
        getListRef={getListRef}
        pageConfig={{
          ...pageConfig,
          emptyView: () =>
            load.state === 'failed' ? <LoadFailedView reload={reload} /> : <NoDiscussion text="暂时还没有评论" />,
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
}

const pageConfig: PageConfig<CommentListViewProps> = {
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

const styles = StyleSheet.create({
  block: {marginTop: 10, backgroundColor: Colors.white},
  placeholder: {marginTop: 10, width: PAGE_WIDTH, height: (PAGE_WIDTH * 396) / 750, backgroundColor: Colors.white},
});
