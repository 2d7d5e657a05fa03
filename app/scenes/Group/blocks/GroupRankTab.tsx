import type {Ref} from 'react';
import type {GroupPageProps, GroupTabHandle} from '../groupPage';

export interface GroupRankTabProps extends GroupPageProps {
  listType?: string;
  publishNumber?: boolean;
  getRef?: Ref<GroupTabHandle>;
}

export function GroupRankTab(_props: GroupRankTabProps) {
  return null;
}
