import {useCallback, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CommentView} from '@/app/cells/comments/CommentView';
import type {CommentRow} from '@/app/cells/comments/comment';
import type {Author} from '@/app/cells/parts/AuthorView';
import {BOTTOM_VIEW_HEIGHT, CommentBottomView} from '@/app/components/comment/CommentBottomView';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import {parentReference} from '@/app/components/comment/commentParent';
import type {CellOperations} from '@/app/components/lists/cell';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import type {ListPropsOf, PageConfig, PageContentHandle} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useWhenShowing} from '@/app/components/useOnReturn';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {isGone} from '@/app/services/cloud';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import {outcome} from '@/packages/common/outcome';
import {
  MemoizeCommentDetailContainer,
  type MemoizeCommentDetailProvidedProps,
} from '@/packages/content/containers/MemoizeCommentDetailContainer';
import {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';
import {EmbeddedComments} from './EmbeddedComments';
import {useCommenting} from './useCommenting';

type DetailProps = SceneProps['COMMENT_DETAIL'];

/** One comment or review with all replies. */
const CommentDetailScene = (props: DetailProps) => (
  <MemoizeCommentDetailContainer {...props} commentId={props.id} component={CommentDetailView} />
);
export default CommentDetailScene;

type Replies = ListPropsOf<typeof MemoizeCommentListContainer, 'notifyPayload' | 'parentInfo'>;

const replies: PageConfig<Replies> = {
  listPropName: 'datas',
  hideSeperator: true,
  noEmpty: true,
  location: ListViewLocations.SUB_COMMENT_LIST,
  listCellProps: {
    parentInfo: 'parentInfo',
    notifyPayload: 'notifyPayload',
    haveDeleteCommentPerm: 'haveDeleteCommentPerm',
  },
};

interface DetailViewProps extends DetailProps, Omit<MemoizeCommentDetailProvidedProps, keyof DetailProps> {
  commentId: string;
  /** The name of the group, for a comment on its message board. */
  name?: string;
  subType?: string;
}

function CommentDetailView(props: DetailViewProps) {
  const {commentId: id, commentType = 'comment', notifyPayload, activeUserId, creatorId} = props;
  const {commentInput, onOpenComment, onOpenOperation} = useCommenting('commentDetail', activeUserId, false);
  const {hasFailed, load, remove} = useComment(props);
  const list = useRef<RefreshListViewHandle>(null);
  const page = useRef<PageContentHandle>(null);
  const getListRef = useCallback((attached: RefreshListViewHandle | null) => {
    list.current = attached;
  }, []);

  const {parent, parentType = 'feed'} = props;
  const above = props.parentInfo ?? {id: parent, type: parentType as CommentParentType};
  const asParent = {id, type: commentType, parentInfo: parentReference(above), replyTo: creatorId};
  return (
    <View style={[styles.page, Boolean(activeUserId) && styles.withBar]}>
      <RefreshScrollView
        refreshDatas={() => Promise.all([load(), page.current?.refreshDatas()])}
        onEndReached={() => list.current?.onLoadMoreDatas()}
      >
        {creatorId ? (
          <CommentBody {...props} onOpenComment={onOpenComment} onOpenOperation={onOpenOperation} remove={remove} />
        ) : hasFailed ? (
          <LoadFailedView reload={load} />
        ) : (
          <LoadingView />
        )}
        {Boolean(creatorId) && (
          <MemoizeCommentListContainer
            component={EmbeddedComments<Replies>}
            ref={page}
            isSubCommentList
            parentInfo={asParent}
            notifyPayload={notifyPayload}
            getListRef={getListRef}
            pageConfig={{...replies, listCellOpers: {deleteComment: 'deleteComment', onOpenOperation}}}
          />
        )}
      </RefreshScrollView>
      {Boolean(activeUserId) && (
        <CommentBottomView parentInfo={asParent} notifyPayload={notifyPayload} onOpenCommentInput={onOpenComment} />
      )}
      <CommentInputForm ref={commentInput} publishComment={props.publishComment} />
      <NavBar title={commentType === 'review' ? '点评详情' : '评论详情'} showLeftImage />
    </View>
  );
}

/** Loads the comment, and closes the page if it has been deleted. */
function useComment(props: DetailViewProps) {
  const {
    commentId: id,
    commentType = 'comment',
    parentInfo,
    fetchCommentOrReviewById,
    deleteComment,
    deleteReview,
  } = props;
  const scene = useScene();
  const leave = useWhenShowing();
  const [hasFailed, setFailed] = useState(false);

  async function load() {
    setFailed(false);
    const {id: parentId, type: parentType} = parentInfo ?? {};
    const params = {type: commentType, id, parentId, parentType, feedId: parentId};
    const result = await outcome(fetchCommentOrReviewById, params);
    // a deleted comment has `active` 0; if its article was deleted, the request fails instead
    const isDeleted = result.ok ? result.value?.active === 0 : isGone(result.error);
    setFailed(!result.ok && !isDeleted);
    if (!isDeleted) return;
    leave(() => {
      showToast({text: commentType === 'review' ? '该点评已被删除' : '该评论已被删除'});
      popIfShowing(scene.id);
    });
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    load();
  }, []);

  /** Wraps a deletion, so that the page closes after a successful one. */
  const closingAfter =
    <P extends object>(operation: (params: P) => unknown) =>
    async (params: P) => {
      const {ok} = await outcome(operation as (given: object) => unknown, params);
      if (ok) leave(() => popIfShowing(scene.id));
    };
  return {
    hasFailed,
    load,
    remove: {deleteComment: closingAfter(deleteComment), deleteReview: closingAfter(deleteReview)},
  };
}

interface BodyProps
  extends DetailViewProps,
    Pick<ReturnType<typeof useComment>, 'remove'>,
    Pick<ReturnType<typeof useCommenting>, 'onOpenComment' | 'onOpenOperation'> {}

function CommentBody({onOpenComment, onOpenOperation, remove, ...props}: BodyProps) {
  const {commentId: id, creatorId, avatar, nickname, creator, parent, name, subType, notifyPayload, from} = props;
  const parentType = (props.parentType ?? 'feed') as CommentParentType;
  const {like, unlike, haveDeleteReviewPerm, haveDeleteCommentPerm} = props;
  const row = {...props, id, parentType} as unknown as CommentRow;
  return (
    <CommentView
      {...row}
      showFullContent
      creator={{id: creatorId, avatar, nickname, gender: (creator as Author | undefined)?.gender}}
      operations={{like, unlike, onOpenComment, onOpenOperation, ...remove} as unknown as CellOperations}
      passedProps={{
        index: 0,
        isLastRow: true,
        parentInfo: {id: parent, type: parentType, ...(parentType === 'group' && {name, subType})},
        notifyPayload,
        haveDeleteReviewPerm,
        haveDeleteCommentPerm,
        from,
      }}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  withBar: {paddingBottom: BOTTOM_VIEW_HEIGHT},
});
