import type {GroupPageProps} from '../groupPage';

export interface GroupMemberCellProps extends GroupPageProps {}

export function GroupMemberCell(_props: GroupMemberCellProps) {
  return null;
}
