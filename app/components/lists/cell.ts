import type {AnalPayload} from '../TouchButton';

/** What the cells of a list are told about it. */
export interface CellConfig {
  location?: string;
  /** "NORMAL", or the cell that the row's type asks for. */
  cellType: string;
  isSelf: boolean;
  activeUserId?: string;
  activeUserInfo?: any;
  activeUserDetail?: any;
  analPayload?: AnalPayload;
  showCommentTime: boolean;
  /** Of the strip of recommended groups: it loads anew with the list. */
  getListRef?: (strip: Strip | null) => void;
}

export interface Strip {
  fetchDatas(): unknown;
}

/** What a cell can do. Each family of cells adds its operations beside them (`declare module`). */
export interface CellOperations {
  /** The entries of the list's own sheet; the last one leaves it. */
  options: string[];
  /** Opens the sheet, where the list has one, and answers the index of the entry that was chosen. */
  showActionSheet?: (choose: (index: number) => void) => void;
}

/** What a screen hands through to its cells; families add their own. */
export interface PassedProps {
  index: number;
  isLastRow: boolean;
  from?: any;
}

/** A cell gets the fields of its row, and these. */
export type CellProps<Row = {}> = Row & {config: CellConfig; operations: CellOperations; passedProps: PassedProps};
