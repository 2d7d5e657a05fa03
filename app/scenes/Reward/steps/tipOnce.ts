import {showToast} from '@/app/components/overlays/Toast';
import {captureState} from '@/app/services/currentStore';
import type {AnswerOf} from '@/packages/common/contract';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {finishPayment, payOnce} from '@/packages/common/payOnce';
import type {StateAtStart} from '@/packages/common/slices';
import {fetchFeedRewardRecord} from '@/packages/content/api/feedGifts';
import {createPayCharge, getUserInfo, PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';

interface Tip extends Partial<AnswerOf<'wexaCreatePayChargeInfo'>> {
  code: number;
  /** True if the author has received the money. Otherwise a provider still has to collect it with `charge`. */
  isPaid?: boolean;
  amount?: number;
}

type Channel = typeof PAY_TYPE.BALANCE | typeof PAY_TYPE.WX | typeof PAY_TYPE.ALIPAY;

const keyOf = ({feedId}: PayInfo) => `tip ${feedId}`;

/** Called when it is clear what happened to the money. The next attempt then counts as a new tip. */
export const finishTip = (payInfo: PayInfo, atStart: StateAtStart) => finishPayment({atStart, key: keyOf(payInfo)});

/** Tells the user that the author was paid. If an earlier tip has paid him, nothing was charged now. */
export function showTipResult(tip: Tip, {amount}: PayInfo) {
  if (tip.amount === amount) showRewardStep('paySuccess');
  else showToast({text: `作者已收到你之前的赞赏了哦\n￥${amount / 100}支付没有成功哦`});
}

/** Shows the backend's reason, if there is one, and keeps the step open. */
export function showTipRefusal({code, message = ''}: Tip) {
  if (code === ERROR_CODES.tip) showToast({text: message});
}

/** Creates the charge for a tip, unless an earlier attempt was successful. */
export async function tipOnce(payInfo: PayInfo, channel: Channel): Promise<Tip> {
  const {feedId, amount} = payInfo;
  const userId = getUserInfo()?.id ?? '';
  let isOwn = false;
  const tip = await payOnce<Tip, {id?: string; userId?: string}>({
    atStart: captureState(),
    key: keyOf(payInfo),
    amount,
    // after a refusal (any code but 0), no money will be taken
    isSettled: ({code, isPaid}) => isPaid === true || code !== 0,
    fetchGiven: async page => (await fetchFeedRewardRecord({feedId, page})).datas,
    isSame: tip => tip.userId === userId,
    answerOf: (_tip, paid) => ({code: 0, isPaid: true, amount: paid}),
    pay: () => {
      isOwn = true;
      return new Promise((resolve, reject) => {
        createPayCharge({
          ...payInfo,
          channel,
          onSuccess(answer) {
            const {code} = answer;
            if (typeof code !== 'number') reject(new TypeError('The response has no code'));
            else resolve({...answer, isPaid: code === 0 && channel === PAY_TYPE.BALANCE, amount});
          },
          onFailed: reject,
        });
      });
    },
  });
  // the result belongs to an earlier tap that was still running, maybe with another amount or channel
  if (!tip.isPaid && !isOwn) throw new TypeError('The response belongs to an earlier payment');
  return tip;
}
