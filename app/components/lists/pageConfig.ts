import type {ReactElement, ReactNode, Ref} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, StyleProp, ViewStyle} from 'react-native';
import type {AnyContainer, ShownIn} from '@/packages/common/Container';
import type {AnalPayload} from '../TouchButton';
import type {CellOperations, PassedProps} from './cell';
import type {EmptyViewProps} from './EmptyView';
import type {ListViewOptions} from './listViewOptions';
import type {RefreshListViewHandle} from './RefreshListView';
import type {SpecialDatas} from './rows';

type Operation = (...args: any[]) => unknown;

/** The props of a page that can be named by a text. */
export type Names<Given> = keyof Given & string;

/** Cells say loosely what they call with; only what doesn't go together at all is wrong. */
type Like<F> = F extends (...given: infer P) => infer R ? {call(...given: P): R}['call'] : never;

/** Those that can be called like `F`. */
type Operations<Given, F = Operation> = {
  [N in Names<Given>]-?: NonNullable<Given[N]> extends Like<NonNullable<F>> ? N : never;
}[Names<Given>];

/** What the cells of a list can be told to do; the page itself adds the rest. */
type OperationsOfCells = Omit<CellOperations, 'options' | 'showActionSheet'>;

/**
 * Describes a list. What it names by a text are props of its page: `Given` is what the container gives, with what the
 * opener hands on beside it.
 */
export interface PageConfig<Given extends object> {
  /** The prop that holds the rows. */
  listPropName?: Names<Given>;
  /** One of `ListViewLocations`; chooses the cell. */
  location?: string;

  fetchDataParams?: object;
  /** For the first page only. */
  refreshDataParams?: {operType?: string; [name: string]: unknown};
  /** The prop that loads every page, instead of `fetchDatas` and `loadMoreDatas`. */
  requestMethod?: Operations<Given>;
  maxDataLength?: number;
  /** After every load, also a failed one: that has no result. */
  refreshDataDone?(result: any, page: PageContentHandle<Given>): void;
  onReadFollowFeed?: () => void;

  /** What the cells are told. */
  isSelf?: boolean;
  activeUserId?: string;
  analPayload?: AnalPayload;
  showCommentTime?: boolean;
  /** The last one leaves the sheet. */
  actionSheetOptions?: string[];
  listCellOpers?: {[N in keyof OperationsOfCells]?: OperationsOfCells[N] | Operations<Given, OperationsOfCells[N]>};
  listCellProps?: {[N in keyof PassedProps]?: Names<Given>};

  empty?: EmptyViewProps;
  emptyView?: () => ReactNode;
  /** Without rows there is a blank view. */
  noEmpty?: boolean;
  /** Without rows nothing is drawn. */
  keepEmpty?: boolean;
  /** Without rows the header and the footer are drawn. */
  notShowEmpty?: boolean;
  /** The empty state can be pulled down. */
  needEmptyRefresh?: boolean;
  loadingStyle?: StyleProp<ViewStyle>;
  /** Stands for the rows until the first page has come, under the header; without it there is only a spinner. */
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

/** What the owner of a list can ask of it. */
export interface PageContentHandle<Given extends object = AnyProps> {
  /** The props of the moment, those of the container among them. */
  readonly props: Given & ListProps<any>;
  /** Loads the first page; `asked` goes along with the parameters. */
  refreshDatas(asked?: object): Promise<void>;
  loadMoreDatas(): Promise<void>;
}

/** What the opener of a list hands on to its cells beside what the container gives. */
export type Handed<N extends keyof PassedProps> = Partial<Pick<PassedProps, N>>;

/** What the list of a container can name. */
export type ListOf<C extends AnyContainer, N extends keyof PassedProps = never> = ShownIn<C> & Handed<N>;

interface ListProps<Given extends object> {
  pageConfig: PageConfig<Given>;
  fetchDatas?: FetchPage;
  loadMoreDatas?: FetchPage;
  activeUserId?: string;
  activeUserInfo?: any;
  activeUserDetail?: any;
  /** Read once. */
  specialDatas?: SpecialDatas;
  /** Nothing is loaded when the page appears. */
  disableFetchDatas?: boolean;
  /** Where the list stood when it was left. */
  scrollY?: number;
  refreshDataFuncCallback?: (refresh: () => Promise<void>) => void;
  getRef?(page: PageContentHandle<any>): void;
  getListRef?: (list: RefreshListViewHandle | null) => void;
  /** After every load; `total` counts the rows held. */
  onFetchDataDone?(result: any, page: PageContentHandle<Given>): void;
  renderHeader?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<PageContentHandle<any>>;
}

/** Beside these, a page takes `listViewOptions`. */
export type PageContentProps<Given extends object> = Given & ListProps<Given> & ListViewOptions;
