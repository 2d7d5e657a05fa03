import type {GroupPageProps} from '../groupPage';

export interface ColumnMemberPreviewProps extends GroupPageProps {}

export function ColumnMemberPreview(_props: ColumnMemberPreviewProps) {
  return null;
}
