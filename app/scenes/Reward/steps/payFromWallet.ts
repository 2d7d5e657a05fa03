import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {captureState} from '@/app/services/currentStore';
import {isSameUser} from '@/packages/common/slices';
import {PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {showTipRefusal, showTipResult, tipOnce} from './tipOnce';

/**
 * Pays from the wallet. `button` is blocked until the response. The user sees the result even if he has closed the
 * card.
 */
export async function payFromWallet(payInfo: PayInfo, button: TouchButtonHandle) {
  button.handleLoading(true);
  const atStart = captureState();
  const tip = await tipOnce(payInfo, PAY_TYPE.BALANCE).catch(() => undefined);
  button.handleLoading(false);
  if (!isSameUser(atStart)) return;
  if (!tip) showRewardStep('payFail');
  else if (tip.isPaid) showTipResult(tip, payInfo);
  else showTipRefusal(tip);
}
