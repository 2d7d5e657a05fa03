import type {GroupPageProps} from '../groupPage';

export interface PlateIntroViewProps extends GroupPageProps {
  /** It folded out or in: what lies below has moved. */
  isDisplay?: (isOut: boolean) => void;
}

export function PlateIntroView(_props: PlateIntroViewProps) {
  return null;
}
