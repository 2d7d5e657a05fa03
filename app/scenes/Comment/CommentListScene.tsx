import {useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {BOTTOM_VIEW_HEIGHT, CommentBottomView} from '@/app/components/comment/CommentBottomView';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageConfig} from '@/app/components/lists/pageConfig';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';
import {fetchCommentParentDetailInfo, publishComment} from '@/packages/content/actions';
import {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';
import {feedById} from '@/packages/content/model/feed/lookups';
import {getGroupById} from '@/packages/content/model/group/selectors/groups';
import {activeUserId} from '@/packages/user/selectors/session';
import {getDailyById} from '../Daily/data/dailySelectors';
import type {CommentListViewProps} from './EmbeddedComments';
import {useCommenting} from './useCommenting';

interface Counts {
  totalCommentCount?: number;
  commentCount?: number;
}

/** Selectors for the commented objects, by type. Types whose records don't count their comments are missing. */
const parentSelectors: Record<string, ((state: RootState, id: string) => Counts | undefined) | undefined> = {
  feed: feedById,
  group: getGroupById,
  dailyReport(state, id) {
    const daily = getDailyById(state, id);
    // until an issue of the daily report is loaded, its record counts only comments written on this device
    return daily.objectId ? daily : undefined;
  },
};

type CommentListProps = SceneProps['COMMENT_LIST'];

const commentList = {
  props: (state, {parentInfo, commentCount}) => {
    const parent = parentSelectors[parentInfo.type]?.(state, parentInfo.id);
    return {
      activeUserId: activeUserId(state),
      count: (parent ? parent.totalCommentCount || parent.commentCount : commentCount) ?? 0,
    };
  },
  actions: {fetchCommentParentDetailInfo, publishComment},
} satisfies ContainerSpec<CommentListProps>;

/** All comments on an article, a message board or an issue of the daily report. */
const CommentListScene = (props: CommentListProps) => (
  <Container spec={commentList} component={CommentListView} {...props} />
);
export default CommentListScene;

const pageConfig: PageConfig<CommentListViewProps> = {
  listPropName: 'datas',
  hideSeperator: true,
  location: ListViewLocations.COMMENT_LIST,
  empty: {emptyType: EMPTY_CONTRIBUTE, desc: '暂时没有内容', containerStyle: {paddingTop: 90}},
  listCellProps: {
    parentInfo: 'parentInfo',
    notifyPayload: 'notifyPayload',
    haveDeleteCommentPerm: 'haveDeleteCommentPerm',
    from: 'from',
  },
};

function CommentListView(props: CommentListProps & ProvidedProps<typeof commentList>) {
  const {title = '讨论区', parentInfo, notifyPayload, isGroupAdmin, placeholder, from, containerStyle, count} = props;
  const {commentInput, onOpenComment, onOpenOperation} = useCommenting('commentList', props.activeUserId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    props.fetchCommentParentDetailInfo({parentInfo: {id: parentInfo.id, type: parentInfo.type}, from});
  }, []);
  return (
    <View style={styles.page}>
      {count > 0 && (
        <View style={styles.header}>
          <Text style={styles.count}>{`${count}条评论`}</Text>
        </View>
      )}
      <MemoizeCommentListContainer
        component={PageContent<CommentListViewProps>}
        parentInfo={parentInfo}
        isGroupAdmin={isGroupAdmin}
        notifyPayload={notifyPayload}
        from={from}
        pageConfig={{
          ...pageConfig,
          listCellOpers: {
            like: 'like',
            unlike: 'unlike',
            deleteComment: 'deleteComment',
            onOpenComment,
            onOpenOperation,
          },
        }}
      />
      <CommentBottomView
        parentInfo={parentInfo}
        notifyPayload={notifyPayload}
        placeholder={placeholder}
        onOpenCommentInput={onOpenComment}
      />
      <CommentInputForm ref={commentInput} publishComment={props.publishComment} placeholder={placeholder} />
      <NavBar title={title} showLeftImage containerStyle={containerStyle} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, paddingBottom: BOTTOM_VIEW_HEIGHT, backgroundColor: Colors.white},
  header: {padding: 15},
  count: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
});
