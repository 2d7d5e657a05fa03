import {showToast} from '@/app/components/overlays/Toast';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {createPayCharge, PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';

/** The answer's message says why, and the step stays. */
const REFUSED = 30001;

/** The button takes no press until the answer is there. `isWanted` leaves out an answer that nobody waits for. */
export function payFromWallet(payInfo: PayInfo, button: TouchButtonHandle, isWanted = () => true) {
  button.handleLoading(true);
  return createPayCharge({
    ...payInfo,
    channel: PAY_TYPE.BALANCE,
    onSuccess({code, message}) {
      if (!isWanted()) return;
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
