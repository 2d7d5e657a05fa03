import type {Ref} from 'react';
import type {GroupPageProps} from '../groupPage';

export interface PlateIntroViewHandle {
  refreshDatas(): unknown;
}

export interface PlateIntroViewProps extends GroupPageProps {
  /** It folded out or in: what lies below has moved. */
  isDisplay?: (isOut: boolean) => void;
  groupUserId?: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  ref?: Ref<PlateIntroViewHandle>;
}

export function PlateIntroView(_props: PlateIntroViewProps) {
  return null;
}
