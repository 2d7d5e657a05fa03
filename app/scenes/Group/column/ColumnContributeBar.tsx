import type {GroupPageProps} from '../groupPage';

export interface ColumnContributeBarProps extends GroupPageProps {}

export function ColumnContributeBar(_props: ColumnContributeBarProps) {
  return null;
}
