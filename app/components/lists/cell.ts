import type {AnalyticsPayload} from '../TouchButton';

/** The settings of a list, which each of its cells receives as `config`. */
export interface CellConfig {
  location?: string;
  /** The name of the special cell for the row's type, or "NORMAL" for the cell of the list's `location`. */
  cellType: string;
  isSelf: boolean;
  activeUserId?: string;
  activeUserInfo?: any;
  activeUserDetail?: any;
  analPayload?: AnalyticsPayload;
  showCommentTime: boolean;
  /** Only for the strip of recommended groups, which calls it when mounted: the list can then reload the strip. */
  getListRef?: (strip: StripHandle | null) => void;
}

export interface StripHandle {
  fetchDatas(): unknown;
}

/** What a cell can call. Each family of cells adds its own operations with `declare module`. */
export interface CellOperations {
  /** The labels of the list's action sheet; the last one cancels. */
  options: string[];
  /**
   * Opens the action sheet and calls `choose` with the position of the chosen entry. Missing if the list has no sheet.
   */
  showActionSheet?: (choose: (index: number) => void) => void;
}

/**
 * The `passedProps` of a cell. The list sets `index` and `isLastRow`, the page sets the others. Each family of cells
 * adds its own fields with `declare module`.
 */
export interface PassedProps {
  index: number;
  isLastRow: boolean;
  from?: any;
}

/** The props of a cell: the fields of its row, and what the list adds. */
export type CellProps<Row = {}> = Row & {config: CellConfig; operations: CellOperations; passedProps: PassedProps};
