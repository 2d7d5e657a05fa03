import type {GroupPageProps} from '../groupPage';

export interface GroupHeaderViewProps extends GroupPageProps {
  group: GroupPageProps['site'];
  groupConfig: {basicInfo?: {artCountDes?: string; memberCountDes?: string}};
}

export function GroupHeaderView(_props: GroupHeaderViewProps) {
  return null;
}
