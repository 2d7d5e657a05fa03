import type {ReactElement, ReactNode, Ref} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, StyleProp, ViewStyle} from 'react-native';
import type {AnyContainer, ViewPropsOf} from '@/packages/common/Container';
import type {AnalyticsPayload} from '../TouchButton';
import type {CellOperations, PassedProps} from './cell';
import type {EmptyViewProps} from './EmptyView';
import type {ListViewOptions} from './listViewOptions';
import type {RefreshListViewHandle} from './RefreshListView';
import type {SpecialDatas} from './rows';

type Operation = (...args: any[]) => unknown;

/** The names of a page's props. */
export type PropNames<Given> = keyof Given & string;

/**
 * The type `F` as a method. TypeScript checks the parameters of methods less strictly, so that an operation fits even
 * if its parameter types are narrower than those that the cells declare.
 */
type Like<F> = F extends (...given: infer P) => infer R ? {call(...given: P): R}['call'] : never;

/** The names of the props that are functions and can be called like `F`. */
type Operations<Given, F = Operation> = {
  [N in PropNames<Given>]-?: NonNullable<Given[N]> extends Like<NonNullable<F>> ? N : never;
}[PropNames<Given>];

/** The cells' operations that a page can set; `useSharedCellProps` adds the others. */
type OperationsOfCells = Omit<CellOperations, 'options' | 'showActionSheet'>;

/**
 * Describes a list. It refers to many props of the page by their names. `Given` is the type of these props: those from
 * the container and those that the opener of the list adds.
 */
export interface PageConfig<Given extends object> {
  /** The name of the prop with the rows. */
  listPropName?: PropNames<Given>;
  /** One of `ListViewLocations`; chooses the cell. */
  location?: string;

  fetchDataParams?: object;
  /** Additional parameters for the first page. */
  refreshDataParams?: {operType?: string; [name: string]: unknown};
  /** The name of the prop that loads every page, instead of `fetchDatas` and `loadMoreDatas`. */
  requestMethod?: Operations<Given>;
  maxDataLength?: number;
  /** Called after every load; `result` is undefined if the load has failed. */
  refreshDataDone?(result: any, page: PageContentHandle<Given>): void;
  /** Called after every load, even a failed one. */
  onReadFollowFeed?: () => void;

  /**
   * Whether the rows belong to the signed-in user. The cells receive this and the next three fields in their `config`.
   */
  isSelf?: boolean;
  activeUserId?: string;
  analPayload?: AnalyticsPayload;
  showCommentTime?: boolean;
  /** The labels of the cells' action sheet; the last one cancels. */
  actionSheetOptions?: string[];
  listCellOpers?: {[N in keyof OperationsOfCells]?: OperationsOfCells[N] | Operations<Given, OperationsOfCells[N]>};
  listCellProps?: {[N in keyof PassedProps]?: PropNames<Given>};

  empty?: EmptyViewProps;
  emptyView?: () => ReactNode;
  /** Shows a blank view if there are no rows. */
  noEmpty?: boolean;
  /** Renders nothing if there are no rows. */
  keepEmpty?: boolean;
  /** Shows the header and the footer even if there are no rows. */
  notShowEmpty?: boolean;
  /** The user can pull down the empty state to reload the list. */
  needEmptyRefresh?: boolean;
  loadingStyle?: StyleProp<ViewStyle>;
  /** Renders placeholders below the header until the first page has loaded. Without this, a spinner fills the page. */
  renderLoading?: () => ReactElement;

  onScrollY?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  onTouchStart?: (event: any) => void;
  disableLoadMore?: boolean;
  hideSeperator?: boolean;
  hideFooter?: boolean;
  hideFooterNoMore?: boolean;
  disableRefreshControl?: boolean;
  footerStyle?: StyleProp<ViewStyle>;
  separatorStyle?: StyleProp<ViewStyle>;
}

export type FetchPage = (params: any) => unknown;

/** Any props: for code that works with every list. */
export type AnyProps = Record<string, any>;

/** What the parent of a list can read and call. */
export interface PageContentHandle<Given extends object = AnyProps> {
  /** The current props, including those from the container. */
  readonly props: Given & ListProps<any>;
  /** Loads the first page; `params` are additional parameters of the request. */
  refreshDatas(params?: object): Promise<void>;
  loadMoreDatas(): Promise<void>;
}

/** Props for the cells that the scene sets when it opens the list. The list's container provides the others. */
export type PassedFromOpener<N extends keyof PassedProps> = Partial<Pick<PassedProps, N>>;

/**
 * The props of a list whose rows come from the container `C`. `N` names the props for its cells that come from the
 * scene instead.
 */
export type ListPropsOf<C extends AnyContainer, N extends keyof PassedProps = never> = ViewPropsOf<C> &
  PassedFromOpener<N>;

interface ListProps<Given extends object> {
  pageConfig: PageConfig<Given>;
  fetchDatas?: FetchPage;
  loadMoreDatas?: FetchPage;
  activeUserId?: string;
  activeUserInfo?: any;
  activeUserDetail?: any;
  /** Read on the first render only. */
  specialDatas?: SpecialDatas;
  /** Loads nothing when the page opens. */
  disableFetchDatas?: boolean;
  /** The initial scroll position, for instance the one at which the user left the list. */
  scrollY?: number;
  refreshDataFuncCallback?: (refresh: () => Promise<void>) => void;
  getRef?(page: PageContentHandle<any>): void;
  getListRef?: (list: RefreshListViewHandle | null) => void;
  /** Called after every load; `result.total` is the number of rows in the list. */
  onFetchDataDone?(result: any, page: PageContentHandle<Given>): void;
  renderHeader?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<PageContentHandle<any>>;
}

/** The props of `PageContent`, including those for its list view. */
export type PageContentProps<Given extends object> = Given & ListProps<Given> & ListViewOptions;
