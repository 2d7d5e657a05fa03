import type {GroupPageProps} from '../groupPage';

export function GroupIntroView(_props: {group: GroupPageProps['site']}) {
  return null;
}
