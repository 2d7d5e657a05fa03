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
    renderRow={(review, rowProps) => <UserReviewRow review={review} {...rowProps} />}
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
    renderRow={(comment, rowProps) => <UserCommentRow comment={comment} {...rowProps} />}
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
  renderRow: (row: Row, rowProps: {isLast: boolean; from: Attribution}) => ReactElement;
}

/** The reviews or comments that a user has written. The rows come from the store. */
function WrittenList<Row>({userId = '', rows, fetch, getListRef, empty, keyOf, ...props}: WrittenListProps<Row>) {
  // keeps the same object, because a new one would re-render every row
  const [from] = useState(props.from);
  const list = useRef<RefreshListViewHandle>(null);
  const [state, setState] = useState({isLoading: true, hasFailed: false, hasMore: true});
  const firstPage = useRef<Promise<boolean>>(undefined);

  /** Returns whether there may be more rows. */
  async function load(isNewest?: boolean): Promise<boolean> {
    let mayHaveMore = false;
    const success = (hasMore: boolean) => {
      mayHaveMore = hasMore;
    };
    const {ok} = await outcome(fetch, {userId, platform: osName, isNewest, success});
    const hasMore = !ok || mayHaveMore;
    setState({isLoading: false, hasFailed: !ok, hasMore});
    return hasMore;
  }
  function loadFirstPage() {
    setState(old => ({...old, isLoading: true}));
    firstPage.current = load(true);
  }
  async function loadMore() {
    // wait for the first page: it may replace the stored rows, and the next page starts after the last row
    if (await firstPage.current) await load();
    list.current?.onLoadingMoreDone();
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: load the first page once for each user
  useEffect(loadFirstPage, [userId]);

  if (!rows.length) {
    if (state.isLoading) return <LoadingView style={styles.loading} />;
    return state.hasFailed ? <LoadFailedView reload={loadFirstPage} /> : <EmptyView {...empty} />;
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
