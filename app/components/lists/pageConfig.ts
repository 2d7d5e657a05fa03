import type {ReactElement, ReactNode, Ref} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, StyleProp, ViewStyle} from 'react-native';
import type {AnalPayload} from '../TouchButton';
import type {EmptyViewProps} from './EmptyView';
import type {RefreshListViewHandle} from './RefreshListView';
import type {SpecialDatas} from './rows';

/** Describes a list. What is named by a text is a prop of the page, mostly from its container. */
export interface PageConfig {
  /** The prop that holds the rows. */
  listPropName?: string;
  /** One of `ListViewLocations`; chooses the cell. */
  location?: string;

  fetchDataParams?: object;
  /** For the first page only. */
  refreshDataParams?: {operType?: string; [name: string]: unknown};
  /** The prop that loads every page, instead of `fetchDatas` and `loadMoreDatas`. */
  requestMethod?: string;
  maxDataLength?: number;
  /** After every load, also a failed one: that has no result. */
  refreshDataDone?: (result: any, page: PageContentHandle) => void;
  onReadFollowFeed?: () => void;

  /** What the cells are told. */
  isSelf?: boolean;
  activeUserId?: string;
  analPayload?: AnalPayload;
  showCommentTime?: boolean;
  /** The last one leaves the sheet. */
  actionSheetOptions?: string[];
  listCellOpers?: Record<string, string | ((...args: any[]) => unknown) | undefined>;
  listCellProps?: Record<string, string>;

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

/** What the owner of a list can ask of it. */
export interface PageContentHandle {
  /** The props of the moment, those of the container among them. */
  readonly props: PageContentProps;
  /** Loads the first page; `asked` goes along with the parameters. */
  refreshDatas(asked?: object): Promise<void>;
  loadMoreDatas(): Promise<void>;
}

export interface PageContentProps {
  pageConfig: PageConfig;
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
  getRef?: (page: PageContentHandle) => void;
  getListRef?: (list: RefreshListViewHandle | null) => void;
  /** After every load; `total` counts the rows held. */
  onFetchDataDone?: (result: any, page: PageContentHandle) => void;
  renderHeader?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<PageContentHandle>;
  /** The rows, what the cells are handed, and `listViewOptions`. */
  [name: string]: any;
}
