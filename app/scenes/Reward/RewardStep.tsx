import {useEffect} from 'react';
import {hideGuide} from '@/app/components/overlays/DialogManager';
import type {GuidanceContentProps} from '@/app/components/overlays/guidance/types';
import {showToast} from '@/app/components/overlays/Toast';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {useLazyModule} from '@/packages/common/useLazyModule';

const loadSteps = () => import('./steps').then(({steps}) => steps);

/** The payment step that `guidanceType` names. All steps load together when the first one shows. */
export function RewardStep({guidanceType = ''}: GuidanceContentProps) {
  const {value: steps, retry} = useLazyModule(loadSteps);
  const hasFailed = Boolean(retry);
  useEffect(() => {
    if (!hasFailed) return;
    // the close button is part of the step: if none has loaded, the user can't close the card himself
    hideGuide();
    showToast({text: '网络错误'});
  }, [hasFailed]);
  const Step = steps && getOwnValue(steps, guidanceType);
  return Step && <Step />;
}
