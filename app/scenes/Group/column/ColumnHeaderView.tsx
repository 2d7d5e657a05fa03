import type {GroupPageProps} from '../groupPage';

export interface ColumnHeaderViewProps extends GroupPageProps {}

export function ColumnHeaderView(_props: ColumnHeaderViewProps) {
  return null;
}
