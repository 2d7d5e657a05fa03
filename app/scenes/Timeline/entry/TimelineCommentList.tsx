import type {Ref} from 'react';
import {StyleSheet, View} from 'react-native';
import type {Author} from '@/app/cells/parts/AuthorView';
import type {ListPropsOf, PageConfig, PageContentHandle, PageContentProps} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {TimelineCommentsContainer} from '@/packages/content/containers/TimelineCommentsContainer';
import {DiscussionHeader, NoDiscussion} from '../../Comment/DiscussionSection';
import {EmbeddedComments} from '../../Comment/EmbeddedComments';

interface TimelineCommentListProps {
  status: {id?: string; commentCount?: number};
  replyComment: (user?: Author) => void;
  /** Reloads the entry and its comments. */
  refresh: () => unknown;
  /** Lets the page load more comments. */
  getListRef: (list: RefreshListViewHandle | null) => void;
  ref?: Ref<PageContentHandle>;
}

const FROM = {source: 'timeline', subSource: 'detail', objectId: ''};
const NO_PAYLOAD = {};

export const TimelineCommentList = ({status, replyComment, refresh, getListRef, ref}: TimelineCommentListProps) => (
  <View style={styles.block}>
    <DiscussionHeader text={`${status.commentCount ?? 0}条评论`} />
    <TimelineCommentsContainer
      component={EntryComments}
      ref={ref}
      statusId={status.id ?? ''}
      refresh={refresh}
      from={FROM}
      notifyPayload={NO_PAYLOAD}
      getListRef={getListRef}
      pageConfig={{
        ...pageConfig,
        fetchDataParams: {statusId: status.id},
        listCellOpers: {replyComment, deleteComment: 'deleteTimelineComment'},
      }}
    />
  </View>
);

/** Reloads after each deletion, because the store removes only the user's own comments by itself. */
function EntryComments({refresh, ...list}: PageContentProps<Comments> & Pick<TimelineCommentListProps, 'refresh'>) {
  const {deleteTimelineComment} = list;
  const remove: typeof deleteTimelineComment = async params => {
    try {
      return await deleteTimelineComment(params);
    } finally {
      await refresh();
    }
  };
  return <EmbeddedComments<Comments> {...list} deleteTimelineComment={remove} />;
}

type Comments = ListPropsOf<typeof TimelineCommentsContainer, 'from' | 'notifyPayload' | 'haveDeleteCommentPerm'>;

const pageConfig: PageConfig<Comments> = {
  listPropName: 'datas',
  location: ListViewLocations.DYNAMIC_COMMENT_LIST,
  hideSeperator: true,
  hideFooterNoMore: true,
  footerStyle: {backgroundColor: Colors.white},
  emptyView: () => <NoDiscussion text="暂时还没有评论" />,
  listCellProps: {
    statusId: 'statusId',
    from: 'from',
    notifyPayload: 'notifyPayload',
    haveDeleteCommentPerm: 'haveDeleteCommentPerm',
  },
};

const styles = StyleSheet.create({
  block: {flexGrow: 1, marginTop: 10, backgroundColor: Colors.white},
});
