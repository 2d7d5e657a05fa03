import {showToast} from '@/app/components/overlays/Toast';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {createPayCharge, PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';

/** The answer's message says why, and the step stays. */
const REFUSED = 30001;

/** The button takes no press until the answer is there. Whoever paid is told, also when he has closed the step. */
export function payFromWallet(payInfo: PayInfo, button: TouchButtonHandle) {
  button.handleLoading(true);
  return createPayCharge({
    ...payInfo,
    channel: PAY_TYPE.BALANCE,
    onSuccess({code, message}) {
      button.handleLoading(false);
      if (code === REFUSED) showToast({text: message});
      else if (code === 0) showRewardStep('paySuccess');
    },
    onFailed() {
      button.handleLoading(false);
      showRewardStep('payFail');
    },
  });
}
