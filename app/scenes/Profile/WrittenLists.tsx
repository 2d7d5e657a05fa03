import {type ReactElement, useEffect, useRef, useState} from 'react';
import {StyleSheet} from 'react-native';
import {EmptyView, type EmptyViewProps, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView, type RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import type {Attribution} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import type {UserComment, UserReview} from '@/packages/common/contract/profiles';
import {outcome} from '@/packages/common/outcome';
import type {ProfileProps} from './profileProps';
import {UserCommentRow, UserReviewRow} from './WrittenRows';

type ListProps = Omit<ProfileProps, 'from'> & {
  from: Attribution;
  getListRef?: (list: RefreshListViewHandle | null) => void;
};

export const UserReviewList = ({userId, activeUserId, reviewList, fetchUserReviews, ...props}: ListProps) => (
  <WrittenList<UserReview>
    userId={userId ?? activeUserId}
    rows={reviewList}
    fetch={fetchUserReviews}
    from={props.from}
    getListRef={props.getListRef}
    empty={{emptyType: 'EMPTY_LIST', desc: '暂时还没有内容'}}
    keyOf={({reviewId}) => reviewId}
    renderRow={(review, place) => <UserReviewRow review={review} {...place} />}
  />
);

export const UserCommentList = ({userId, activeUserId, isSelf, ...props}: ListProps) => (
  <WrittenList<UserComment>
    userId={userId ?? activeUserId}
    rows={props.commentList}
    fetch={props.fetchUserComments}
    from={props.from}
    getListRef={props.getListRef}
    empty={
      isSelf
        ? {emptyType: 'EMPTY_NO_COMMUNICICATE', desc: '去围观美文，与笔友们一起交流吧'}
        : {emptyType: 'EMPTY_COMMENT', desc: '暂时没有评论'}
    }
    keyOf={({commentId}) => commentId}
    renderRow={(comment, place) => <UserCommentRow comment={comment} {...place} />}
  />
);

interface WrittenListProps<Row> {
  userId?: string;
  rows: readonly Row[];
  fetch: ProfileProps['fetchUserReviews'];
  from: Attribution;
  getListRef?: ListProps['getListRef'];
  empty: EmptyViewProps;
  keyOf: (row: Row) => string;
  renderRow: (row: Row, place: {isLast: boolean; from: Attribution}) => ReactElement;
}

/** The reviews or comments that a user has written. The rows come from the store. */
function WrittenList<Row>({userId = '', rows, fetch, getListRef, empty, keyOf, ...props}: WrittenListProps<Row>) {
  // keeps the same object, because a new one would re-render every row
  const [from] = useState(props.from);
  const list = useRef<RefreshListViewHandle>(null);
  const [state, setState] = useState({isLoading: true, hasFailed: false, hasMore: true});
  const beginning = useRef<Promise<boolean>>(undefined);

  /** Returns whether there may be more rows. */
  async function load(isNewest?: boolean): Promise<boolean> {
    let isFull = false;
    const success = (hasMore: boolean) => {
      isFull = hasMore;
    };
    const {ok} = await outcome(fetch, {userId, platform: osName, isNewest, success});
    const hasMore = !ok || isFull;
    setState({isLoading: false, hasFailed: !ok, hasMore});
    return hasMore;
  }
  function begin() {
    setState(old => ({...old, isLoading: true}));
    beginning.current = load(true);
  }
  async function loadMore() {
    // the first page may replace the stored rows, and the next page starts after the last one of them
    if (await beginning.current) await load();
    list.current?.onLoadingMoreDone();
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: each user's list begins once
  useEffect(begin, [userId]);

  if (!rows.length) {
    if (state.isLoading) return <LoadingView style={styles.loading} />;
    return state.hasFailed ? <LoadFailedView reload={begin} /> : <EmptyView {...empty} />;
  }
  return (
    <RefreshListView<Row>
      ref={view => {
        list.current = view;
        getListRef?.(view);
      }}
      data={rows}
      scrollEnabled={false}
      manuallyLoadMore
      disableRefreshControl
      hideSeperator
      style={styles.list}
      footerStyle={styles.list}
      hasMoreDatas={state.hasMore}
      loadMoreDatas={loadMore}
      keyExtractor={keyOf}
      renderItem={({item, index}) => props.renderRow(item, {isLast: index === rows.length - 1, from})}
    />
  );
}

const styles = StyleSheet.create({
  loading: {height: 100},
  list: {backgroundColor: Colors.white},
});
