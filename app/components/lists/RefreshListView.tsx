import {type ReactElement, type Ref, useRef, useState} from 'react';
import {type FlatList, type FlatListProps, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '../pageMetrics';
import {useHandle} from '../useHandle';
import {AnchoredList} from './AnchoredList';
import {usePauseWhileHidden} from './hiddenLists';
import {EndFooter, LoadingFooter, LoadMoreFooter, SchoolFooter} from './ListFooter';
import {PullRefresh} from './PullRefresh';
import {useBlockPressesOnMovedRows} from './useBlockPressesOnMovedRows';

/**
 * The component that loads the rows must call `onRefreshDataDone` after each reload and `onLoadingMoreDone` after each
 * further page, even if the request has failed. Otherwise the spinner stays.
 */
export interface RefreshListViewHandle {
  onRefreshDataDone(): void;
  onLoadingMoreDone(): void;
  /** Loads the next page, as if the user had reached the end of the list. */
  onLoadMoreDatas(): void;
  innerListView: FlatList | null;
}

interface FooterOptions {
  hasMoreDatas?: boolean;
  loadMoreDatas?: () => unknown;
  disableLoadMore?: boolean;
  /** Also stops the loading of further pages. */
  hideFooter?: boolean;
  /** Hides the footer once the last page has loaded. */
  hideFooterNoMore?: boolean;
  /** The text of the footer while there may be further pages. */
  moreText?: string;
  /** "school" shows a footer with which the user can report a missing school. */
  loadType?: string;
  /** Called when the user presses the footer for a missing school. */
  loadMoreOther?: () => void;
  footerStyle?: StyleProp<ViewStyle>;
}

export interface RefreshListViewProps<Row = any> extends FlatListProps<Row>, FooterOptions {
  renderHeader?: () => ReactElement | null;
  refreshDatas?: () => unknown;
  /** Further pages load only when the user presses the footer or the owner calls `onLoadMoreDatas`. */
  manuallyLoadMore?: boolean;
  hideSeperator?: boolean;
  separatorStyle?: StyleProp<ViewStyle>;
  disableRefreshControl?: boolean;
  refreshControlColor?: string;
  refreshControlStyle?: StyleProp<ViewStyle>;
  /**
   * The distance from the end at which the next page loads. In points, unlike the prop of `FlatList` with this name.
   */
  onEndReachedThreshold?: number;
  ref?: Ref<RefreshListViewHandle>;
}

/** A list that the user can pull down to reload it, and that loads further pages at its end. */
export function RefreshListView<Row>(props: RefreshListViewProps<Row>) {
  const {refreshDatas, loadMoreDatas, hasMoreDatas, hideFooter, disableLoadMore, manuallyLoadMore, ref} = props;
  const {disableRefreshControl, refreshControlColor = Colors.greyD9, refreshControlStyle, ...rest} = props;
  const {renderHeader, hideSeperator, separatorStyle, onEndReachedThreshold = 10} = props;
  const [isRefreshing, setRefreshing] = useState(false);
  const [isLoadingMore, setLoadingMore] = useState(false);
  const isBusy = useRef(false);
  const list = useRef<FlatList<Row>>(null);
  usePauseWhileHidden(list);
  useBlockPressesOnMovedRows(props);

  function showLoadingMore(isOn: boolean) {
    isBusy.current = isOn;
    setLoadingMore(isOn);
  }

  function loadMore() {
    if (hideFooter || disableLoadMore || !hasMoreDatas || !loadMoreDatas || isBusy.current) return;
    showLoadingMore(true);
    loadMoreDatas();
  }

  useHandle(ref, {
    onRefreshDataDone: () => setRefreshing(false),
    onLoadingMoreDone: () => showLoadingMore(false),
    onLoadMoreDatas: loadMore,
    get innerListView() {
      return list.current;
    },
  });

  const pull = () => {
    setRefreshing(true);
    refreshDatas?.();
  };

  return (
    <AnchoredList
      style={styles.list}
      contentContainerStyle={rest.scrollEnabled !== false && styles.content}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      // three screens before and after the visible one: more would cost memory, fewer would show gaps while scrolling
      windowSize={7}
      ListHeaderComponent={renderHeader?.()}
      ListFooterComponent={<Footer {...props} isLoadingMore={isLoadingMore} loadMore={loadMore} />}
      ItemSeparatorComponent={
        hideSeperator ? undefined : ((<View style={[styles.separator, separatorStyle]} />) as any)
      }
      bounces={disableRefreshControl !== true}
      refreshControl={
        disableRefreshControl === true ? undefined : (
          <PullRefresh
            color={refreshControlColor}
            refreshing={isRefreshing}
            onRefresh={pull}
            style={refreshControlStyle}
          />
        )
      }
      onEndReached={manuallyLoadMore ? undefined : loadMore}
      {...rest}
      onEndReachedThreshold={onEndReachedThreshold / PAGE_HEIGHT}
      ref={list}
    />
  );
}

interface FooterProps extends FooterOptions {
  isLoadingMore: boolean;
  loadMore: () => void;
}

function Footer({isLoadingMore, loadMore, footerStyle, ...options}: FooterProps) {
  if (options.hideFooter) return null;
  if (options.hasMoreDatas && !options.disableLoadMore) {
    return isLoadingMore ? (
      <LoadingFooter text={options.moreText} style={footerStyle} />
    ) : (
      <LoadMoreFooter text={options.moreText} style={footerStyle} onPress={loadMore} />
    );
  }
  if (options.hideFooterNoMore && !options.disableLoadMore) return null;
  if (options.loadType === 'school') return <SchoolFooter style={footerStyle} onPress={options.loadMoreOther} />;
  return <EndFooter style={footerStyle} />;
}

const styles = StyleSheet.create({
  list: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  separator: {height: 12, backgroundColor: Colors.bgColor},
});
