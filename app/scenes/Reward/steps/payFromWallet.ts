import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {currentAccount} from '@/app/services/currentStore';
import {PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {tellPaid, tellRefused, tipOnce} from './tipOnce';

/** The button takes no press until the answer is there. Whoever paid is told, also when he has closed the step. */
export async function payFromWallet(payInfo: PayInfo, button: TouchButtonHandle) {
  button.handleLoading(true);
  const payer = currentAccount();
  const tip = await tipOnce(payInfo, PAY_TYPE.BALANCE).catch(() => undefined);
  button.handleLoading(false);
  if (currentAccount() !== payer) return;
  if (!tip) showRewardStep('payFail');
  else if (tip.isPaid) tellPaid(tip, payInfo);
  else tellRefused(tip);
}
