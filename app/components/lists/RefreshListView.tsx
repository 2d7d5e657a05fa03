import {type ReactElement, type Ref, useRef, useState} from 'react';
import {type FlatList, type FlatListProps, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '../pageMetrics';
import {useHandle} from '../useHandle';
import {EndFooter, LoadingFooter, MoreFooter, SchoolFooter} from './ListFooter';
import {PlacedList} from './PlacedList';
import {PullRefresh} from './PullRefresh';
import {useRest} from './restingLists';

/** Whoever loads the rows tells the list when a load is over, whatever came of it. */
export interface RefreshListViewHandle {
  onRefreshDataDone(): void;
  onLoadingMoreDone(): void;
  /** Loads the next page, as if the end had been reached. */
  onLoadMoreDatas(): void;
  innerListView: FlatList | null;
}

interface FooterOptions {
  /** Whether there may be a further page. */
  hasMoreDatas?: boolean;
  loadMoreDatas?: () => unknown;
  disableLoadMore?: boolean;
  /** Also stops the loading of further pages. */
  hideFooter?: boolean;
  hideFooterNoMore?: boolean;
  /** In the footer as long as there may be a further page. */
  moreText?: string;
  /** "school": the foot of the list offers feedback. */
  loadType?: string;
  loadMoreOther?: () => void;
  footerStyle?: StyleProp<ViewStyle>;
}

export interface RefreshListViewProps<Row = any> extends FlatListProps<Row>, FooterOptions {
  renderHeader?: () => ReactElement | null;
  refreshDatas?: () => unknown;
  /** Further pages load only by a press on the footer, or when the owner asks. */
  manuallyLoadMore?: boolean;
  hideSeperator?: boolean;
  separatorStyle?: StyleProp<ViewStyle>;
  disableRefreshControl?: boolean;
  refreshControlColor?: string;
  refreshControlStyle?: StyleProp<ViewStyle>;
  /** In points. */
  onEndReachedThreshold?: number;
  ref?: Ref<RefreshListViewHandle>;
}

/** A list that can be pulled down to load it anew, and loads further pages at its end. */
export function RefreshListView<Row>(props: RefreshListViewProps<Row>) {
  const {refreshDatas, loadMoreDatas, hasMoreDatas, hideFooter, disableLoadMore, manuallyLoadMore, ref} = props;
  const {disableRefreshControl, refreshControlColor = Colors.greyD9, refreshControlStyle, ...rest} = props;
  const {renderHeader, hideSeperator, separatorStyle, onEndReachedThreshold = 10} = props;
  const [isRefreshing, setRefreshing] = useState(false);
  const [isLoadingMore, setLoadingMore] = useState(false);
  const isBusy = useRef(false);
  const list = useRef<FlatList<Row>>(null);
  useRest(list);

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
    <PlacedList
      style={styles.list}
      contentContainerStyle={rest.scrollEnabled !== false && styles.content}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      // three screens on either side of the one that shows: more rows cost memory, fewer show gaps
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
      <MoreFooter text={options.moreText} style={footerStyle} onPress={loadMore} />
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
