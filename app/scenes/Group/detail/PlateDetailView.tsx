import {useRef} from 'react';
import {PlateIntroView, type PlateIntroViewHandle} from '../blocks/PlateIntroView';
import type {GroupPageProps} from '../groupPage';
import {GroupFrame} from './GroupFrame';
import {PlateDetailMixin} from './PlateDetailMixin';

interface PlateDetailViewProps extends GroupPageProps {
  groupUserId?: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Index of the initial tab. */
  defaultDataIndex?: number;
}

/** The page of a plate, without navigation bar: the page around it has one. */
export function PlateDetailView({defaultDataIndex, ...props}: PlateDetailViewProps) {
  const intro = useRef<PlateIntroViewHandle>(null);
  return (
    <GroupFrame
      page={props}
      operations={PlateDetailMixin}
      defaultPage={defaultDataIndex}
      head={<PlateIntroView ref={intro} {...props} />}
      onRefresh={() => intro.current?.refreshDatas()}
    />
  );
}
