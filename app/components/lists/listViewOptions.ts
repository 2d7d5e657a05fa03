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

/** What a page may say about its list view. */
export type ListViewOptions = Partial<Pick<RefreshListViewProps, (typeof names)[number]>>;

const pick = (given: Record<string, any>) =>
  Object.fromEntries(names.map(name => [name, given[name]]).filter(([, value]) => value !== undefined));

/**
 * What a page says about its list view. Most of its props come from a container, which doesn't know what else their names
 * would mean there, so only these pass.
 */
export const listViewOptions = ({pageConfig, ...props}: PageContentProps<AnyProps>): Partial<RefreshListViewProps> => ({
  ...pick(props),
  ...pick(pageConfig),
  ...(pageConfig.onScrollY && {onScroll: pageConfig.onScrollY}),
});
