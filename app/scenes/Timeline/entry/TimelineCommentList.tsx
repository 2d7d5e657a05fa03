import type {Ref} from 'react';
import {StyleSheet, View} from 'react-native';
import type {Author} from '@/app/cells/parts/AuthorView';
import type {ListOf, PageConfig, PageContentHandle, PageContentProps} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {TimelineCommentsContainer} from '@/packages/content/containers/TimelineCommentsContainer';
import {CommentsInside} from '../../Comment/CommentsInside';
import {NoTalk, TalkHeader} from '../../Comment/TalkSection';

interface TimelineCommentListProps {
  status: {id?: string; commentCount?: number};
  replyComment: (user?: Author) => void;
  /** Loads the entry and its comments anew. */
  refresh: () => unknown;
  /** Lets the page ask for more. */
  getListRef: (list: RefreshListViewHandle | null) => void;
  ref?: Ref<PageContentHandle>;
}

const FROM = {source: 'timeline', subSource: 'detail', objectId: ''};
const NO_PAYLOAD = {};

/** What was said about an entry. */
export const TimelineCommentList = ({status, replyComment, refresh, getListRef, ref}: TimelineCommentListProps) => (
  <View style={styles.block}>
    <TalkHeader text={`${status.commentCount ?? 0}条评论`} />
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

/** Of somebody else's comment only the backend tells that it has gone. */
function EntryComments({refresh, ...list}: PageContentProps<Comments> & Pick<TimelineCommentListProps, 'refresh'>) {
  const {deleteTimelineComment} = list;
  const remove: typeof deleteTimelineComment = async params => {
    try {
      return await deleteTimelineComment(params);
    } finally {
      await refresh();
    }
  };
  return <CommentsInside<Comments> {...list} deleteTimelineComment={remove} />;
}

type Comments = ListOf<typeof TimelineCommentsContainer, 'from' | 'notifyPayload' | 'haveDeleteCommentPerm'>;

const pageConfig: PageConfig<Comments> = {
  listPropName: 'datas',
  location: ListViewLocations.DYNAMIC_COMMENT_LIST,
  hideSeperator: true,
  hideFooterNoMore: true,
  footerStyle: {backgroundColor: Colors.white},
  emptyView: () => <NoTalk text="暂时还没有评论" />,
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
