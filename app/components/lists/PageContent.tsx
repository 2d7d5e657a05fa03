import {useCallback, useEffect, useImperativeHandle, useMemo, useRef, useState} from 'react';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {lowAndroid, PAGE_HEIGHT, PAGE_WIDTH} from '../pageMetrics';
import {hasCell, useCell} from './cellRegistry';
import {EmptyView, LoadFailedView} from './EmptyView';
import {ListRow} from './ListRow';
import {LoadingView} from './LoadingView';
import {pickListViewOptions} from './listViewOptions';
import type {AnyProps, PageConfig, PageContentProps} from './pageConfig';
import {RefreshListView, type RefreshListViewHandle} from './RefreshListView';
import {RefreshScrollView} from './RefreshScrollView';
import {buildRows, type Row, rowKeys} from './rows';
import {useSharedCellProps} from './useSharedCellProps';
import {useStorePagination} from './useStorePagination';

const SCROLL_DELAY = 100;
const FIRST_ROWS = 10;
const LOWEST_ROW = 60;
const NO_ROWS: Row[] = [];

/** The app's standard list. It loads a container's rows page by page; the `location` selects the cell for them. */
export function PageContent<Given extends object>(given: PageContentProps<Given>) {
  const props = given as PageContentProps<AnyProps>;
  const {pageConfig, specialDatas, renderHeader, scrollY = 0, getListRef, style, ref} = props;
  const {listPropName = '', location, maxDataLength = 0} = pageConfig;
  const {empty, loadingStyle, renderLoading, keepEmpty, notShowEmpty} = pageConfig;
  const list = useRef<RefreshListViewHandle | null>(null);
  const {isLoading, hasFailed, hasMoreFailed, hasMore, page, reload, attachStrip} = useStorePagination(props, list);
  useImperativeHandle(ref, () => page, [page]);
  const sharedProps = useSharedCellProps(props, attachStrip);
  const isCellMissing = !useCell(location) && hasCell(location);

  const [special] = useState(specialDatas);
  const data = props[listPropName];
  const {rows, keys} = useMemo(() => {
    const all = buildRows(data, special);
    const shown = maxDataLength > 0 && maxDataLength < all.length ? all.slice(0, maxDataLength) : all;
    return {rows: shown, keys: rowKeys(shown)};
  }, [data, special, maxDataLength]);

  const latestListRef = useRef(getListRef);
  latestListRef.current = getListRef;
  const attachList = useCallback((attached: RefreshListViewHandle | null) => {
    list.current = attached;
    if (attached) latestListRef.current?.(attached);
  }, []);

  const [startY] = useState(scrollY);
  useEffect(() => {
    if (!startY) return;
    const restore = () => list.current?.innerListView?.scrollToOffset({offset: startY, animated: false});
    const timer = setTimeout(restore, SCROLL_DELAY);
    return () => clearTimeout(timer);
  }, [startY]);

  const isWaiting = (!rows.length && isLoading) || (isCellMissing && !hasFailed);
  if ((!rows.length || isCellMissing) && !(isWaiting && renderLoading)) {
    if (isWaiting) return <LoadingView style={loadingStyle} />;
    if (hasFailed && !notShowEmpty) {
      return <LoadFailedView {...empty} containerStyle={[styles.rest, empty?.containerStyle]} reload={reload} />;
    }
    if (keepEmpty) return null;
    if (!notShowEmpty) return <EmptyState config={pageConfig} refresh={page.refreshDatas} />;
  }
  return (
    <View style={[styles.page, style]}>
      <RefreshListView<Row>
        initialNumToRender={FIRST_ROWS + Math.ceil(startY / LOWEST_ROW)}
        {...pickListViewOptions(props)}
        {...(hasMoreFailed && {moreText: '点击重新加载'})}
        {...(hasFailed && !rows.length && {hideFooter: true, ListEmptyComponent: <LoadFailedView reload={reload} />})}
        {...(isWaiting && {hideFooter: true, ListEmptyComponent: renderLoading?.()})}
        ref={attachList}
        data={isWaiting ? NO_ROWS : rows}
        keyExtractor={(_, index) => keys[index]}
        renderItem={({item, index}) => (
          <ListRow row={item} index={index} isLastRow={index === rows.length - 1} shared={sharedProps} />
        )}
        renderHeader={renderHeader}
        hasMoreDatas={hasMore}
        refreshDatas={page.refreshDatas}
        loadMoreDatas={page.loadMoreDatas}
      />
    </View>
  );
}

function EmptyState({config, refresh}: {config: PageConfig<AnyProps>; refresh: () => Promise<void>}) {
  const {emptyView, noEmpty, empty, needEmptyRefresh} = config;
  const containerStyle: StyleProp<ViewStyle> = [!needEmptyRefresh && styles.rest, empty?.containerStyle];
  const state = emptyView ? emptyView() : noEmpty ? <View /> : <EmptyView {...empty} containerStyle={containerStyle} />;
  if (!needEmptyRefresh) return state;
  return (
    <View style={styles.pullable}>
      <RefreshScrollView refreshDatas={refresh}>{state}</RefreshScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  rest: {flexGrow: 1},
  pullable: {
    width: PAGE_WIDTH,
    height: PAGE_HEIGHT - 50 - (lowAndroid ? 44 : 64),
    flexGrow: 1,
    backgroundColor: Colors.white,
  },
});
