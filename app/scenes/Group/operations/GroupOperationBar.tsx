import type {Ref} from 'react';
import type {GroupPageProps} from '../groupPage';

export interface GroupOperationBarHandle {
  /** Offers the ways into a class: to apply, or to enter its code. */
  handleChooseClassJoinOperation(): void;
}

interface GroupOperationBarProps extends GroupPageProps {
  group: GroupPageProps['site'];
  ref?: Ref<GroupOperationBarHandle>;
}

export function GroupOperationBar(_props: GroupOperationBarProps) {
  return null;
}
