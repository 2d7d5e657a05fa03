import {useEffect} from 'react';
import {hideGuide} from '@/app/components/overlays/DialogManager';
import type {GuidanceContentProps} from '@/app/components/overlays/guidance/types';
import {showToast} from '@/app/components/overlays/Toast';
import {lookUp} from '@/packages/common/lookUp';
import {useLoaded} from '@/packages/common/useLoaded';

const loadSteps = () => import('./steps').then(({steps}) => steps);

/** The step that the card's type names. They come together, with the first one that shows. */
export function RewardStep({guidanceType = ''}: GuidanceContentProps) {
  const {value: steps, retry} = useLoaded(loadSteps);
  const hasFailed = Boolean(retry);
  useEffect(() => {
    if (!hasFailed) return;
    // only a step brings the button that closes the card
    hideGuide();
    showToast({text: '网络错误'});
  }, [hasFailed]);
  const Step = steps && lookUp(steps, guidanceType);
  return Step && <Step />;
}
