import type {GroupPageProps} from '../groupPage';

export interface GroupRankTabProps extends GroupPageProps {
  listType?: string;
  publishNumber?: boolean;
}

export function GroupRankTab(_props: GroupRankTabProps) {
  return null;
}
