import type {AnyProps, PageContentProps} from './pageConfig';
import type {RefreshListViewProps} from './RefreshListView';

const names = [
  'disableLoadMore',
  'manuallyLoadMore',
  'hideSeperator',
  'separatorStyle',
  'hideFooter',
  'hideFooterNoMore',
  'footerStyle',
  'loadType',
  'loadMoreOther',
  'disableRefreshControl',
  'refreshControlColor',
  'refreshControlStyle',
  'contentContainerStyle',
  'scrollEnabled',
  'bounces',
  'showsVerticalScrollIndicator',
  'keyboardShouldPersistTaps',
  'keyboardDismissMode',
  'initialNumToRender',
  'maintainVisibleContentPosition',
  'onTouchStart',
  'onScroll',
  'onScrollBeginDrag',
  'onScrollEndDrag',
  'onMomentumScrollEnd',
  'onEndReached',
  'onEndReachedThreshold',
  'onContentSizeChange',
  'onLayout',
] as const satisfies (keyof RefreshListViewProps)[];

/** The props of `RefreshListView` that a page can set. */
export type ListViewOptions = Partial<Pick<RefreshListViewProps, (typeof names)[number]>>;

const pick = (given: Record<string, any>) =>
  Object.fromEntries(names.map(name => [name, given[name]]).filter(([, value]) => value !== undefined));

/**
 * Selects the props in `names`. The others stay out, because the container can have props whose names mean something
 * else to `FlatList`, such as `onRefresh`.
 */
export const pickListViewOptions = ({
  pageConfig,
  ...props
}: PageContentProps<AnyProps>): Partial<RefreshListViewProps> => ({
  ...pick(props),
  ...pick(pageConfig),
  ...(pageConfig.onScrollY && {onScroll: pageConfig.onScrollY}),
});
