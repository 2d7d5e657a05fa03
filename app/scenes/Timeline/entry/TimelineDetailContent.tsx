import {useCallback, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {AtUserText} from '@/app/cells/parts/AtUserText';
import type {Author} from '@/app/cells/parts/AuthorView';
import {DynamicBottomBar} from '@/app/cells/timeline/DynamicBottomBar';
import {DynamicHeader} from '@/app/cells/timeline/DynamicHeader';
import {EntryArticle} from '@/app/cells/timeline/EntryArticle';
import {GroupTag} from '@/app/cells/timeline/GroupTag';
import {openEntryMenu} from '@/app/cells/timeline/openEntryMenu';
import {BOTTOM_VIEW_HEIGHT, CommentBottomView} from '@/app/components/comment/CommentBottomView';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import type {CommentParent} from '@/app/components/comment/commentParent';
import {Divider} from '@/app/components/Divider';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import type {PageContentHandle} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {useSinglePress} from '@/app/components/useSinglePress';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, popIfShowing, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {TimelineProvidedProps} from '@/packages/content/containers/TimelineContainer';
import type {TimelineRow} from '@/packages/content/model/timeline/selectors';
import {useCommenting} from '../../Comment/useCommenting';
import {TimelineCommentList} from './TimelineCommentList';
import {useEntry} from './useEntry';

type Entry = Partial<TimelineRow>;

export function TimelineDetailContent(props: TimelineProvidedProps) {
  const {data = {} as Entry, activeUserId} = props;
  const {status, source} = data;
  const {state, load, reload} = useEntry(props);
  const {commentInput, onOpenComment} = useCommenting('timelineDetail', activeUserId);
  const comments = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);
  const refresh = () => Promise.all([load(), comments.current?.refreshDatas()]);
  const getListRef = useCallback((attached: RefreshListViewHandle | null) => {
    list.current = attached;
  }, []);

  const parent: CommentParent = {showRepost: true, type: 'status', id: status?.id, feedId: status?.feedId};
  const notifyPayload = {statusId: status?.id, statusName: status?.message ?? ''};
  const comment = (user?: Author) =>
    onOpenComment({...parent, notifyPayload, ...(user && {replyTo: user.id, replyToName: user.nickname})});
  const placeholder = source?.nickname ? `回复 ${source.nickname}` : undefined;
  const canComment = Boolean(activeUserId && status?.id) && state !== 'loading' && state !== 'gone';

  return (
    <View style={[styles.page, canComment && styles.withBar]}>
      {state === 'loading' || (state === 'reloading' && !status?.id) ? (
        <LoadingView />
      ) : state === 'failed' && !status?.id ? (
        <LoadFailedView reload={reload} containerStyle={styles.rest} />
      ) : state === 'gone' || !status?.id ? (
        <EmptyView emptyType={EMPTY_CONTRIBUTE} desc="内容已删除了" containerStyle={styles.gone} />
      ) : (
        <RefreshScrollView
          refreshDatas={refresh}
          onEndReached={() => list.current?.onLoadMoreDatas()}
          contentContainerStyle={!canComment && styles.withoutBar}
        >
          <EntryBody {...props} comment={comment} />
          {state === 'ready' ? (
            <TimelineCommentList
              ref={comments}
              status={status}
              replyComment={comment}
              refresh={refresh}
              getListRef={getListRef}
            />
          ) : state === 'reloading' ? (
            <LoadingView style={styles.waiting} />
          ) : (
            <LoadFailedView reload={reload} containerStyle={styles.noComments} />
          )}
        </RefreshScrollView>
      )}
      {canComment && (
        <CommentBottomView
          parentInfo={parent}
          notifyPayload={notifyPayload}
          placeholder={placeholder}
          onOpenCommentInput={onOpenComment}
        />
      )}
      <CommentInputForm
        ref={commentInput}
        atGuideType="timelineDetail"
        publishComment={props.postTimelineComment}
        placeholder={placeholder}
      />
      <NavBar title="动态详情" showLeftImage />
    </View>
  );
}

function EntryBody({comment, ...props}: TimelineProvidedProps & {comment: () => void}) {
  const {data = {} as Entry, activeUserId, haveDeleteStatusPermission, deleteTimeline} = props;
  const {status = {} as TimelineRow['status'], feed, feedCreator, source, group} = data;
  const scene = useScene();
  const from = {source: 'timeline', subSource: 'detail', objectId: activeUserId};

  const like = useSinglePress(async () => {
    const {ok} = await outcome(status.likeFlag ? props.unlikeTimeline : props.likeTimeline, {
      statusId: status.id ?? '',
    });
    return ok;
  });
  const openMenu = () =>
    openEntryMenu({
      status,
      source,
      activeUserId,
      haveDeleteStatusPermission,
      deleteTimeline,
      onDeleted: () => popIfShowing(scene.id),
    });
  const openArticle = () =>
    feed?.id && open('FEED_DETAIL', {feedType: 'article', feedId: feed.id, from: calcuStatFromParam('feed', from)});

  return (
    <View style={styles.entry}>
      <View style={styles.content}>
        <DynamicHeader
          row={{status, source, group, passedProps: {index: 0, isLastRow: true, from}}}
          onMore={openMenu}
        />
        {Boolean(status.message) && (
          <AtUserText content={status.message} atUsers={status.atUsers} from={from} textStyle={styles.message} />
        )}
        <View style={styles.article}>
          <EntryArticle feed={feed} feedCreator={feedCreator} onPress={openArticle} />
        </View>
        {group && <GroupTag group={group} />}
      </View>
      <Divider style={styles.divider} />
      <DynamicBottomBar
        isOnlyEntry
        status={status}
        feed={feed}
        handleToggleLike={like}
        handleComment={() => comment()}
        handleForward={() => open('FORWARD_EDIT', {status, feed: feed ?? {}, feedCreator})}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  withBar: {paddingBottom: BOTTOM_VIEW_HEIGHT},
  withoutBar: {paddingBottom: PAGE_PADDING_BOTTOM},
  rest: {flexGrow: 1},
  waiting: {height: 120},
  noComments: {marginTop: 10, paddingBottom: 50},
  gone: {flexGrow: 1, paddingTop: 90},
  entry: {backgroundColor: Colors.white},
  content: {padding: 15},
  message: {marginTop: 12, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  article: {marginTop: 12},
  divider: {marginHorizontal: 15},
});
