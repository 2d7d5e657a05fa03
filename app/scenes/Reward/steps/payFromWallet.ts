import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {begin} from '@/app/services/currentStore';
import {isHere} from '@/packages/common/slices';
import {PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {tellPaid, tellRefused, tipOnce} from './tipOnce';

/** The button takes no press until the answer is there. Whoever paid is told, also when he has closed the step. */
export async function payFromWallet(payInfo: PayInfo, button: TouchButtonHandle) {
  button.handleLoading(true);
  const begun = begin();
  const tip = await tipOnce(payInfo, PAY_TYPE.BALANCE).catch(() => undefined);
  button.handleLoading(false);
  if (!isHere(begun)) return;
  if (!tip) showRewardStep('payFail');
  else if (tip.isPaid) tellPaid(tip, payInfo);
  else tellRefused(tip);
}
