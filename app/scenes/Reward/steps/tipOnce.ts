import {showToast} from '@/app/components/overlays/Toast';
import {begin} from '@/app/services/currentStore';
import type {AnswerOf} from '@/packages/common/contract';
import {REFUSALS} from '@/packages/common/contract/refusals';
import {payOnce, settled} from '@/packages/common/payOnce';
import type {Begun} from '@/packages/common/slices';
import {fetchFeedRewardRecord} from '@/packages/content/api/feedGifts';
import {createPayCharge, getUserInfo, PAY_TYPE, type PayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';

interface Tip extends Partial<AnswerOf<'wexaCreatePayChargeInfo'>> {
  code: number;
  /** The author has the money; otherwise a provider takes it by `charge`. */
  isPaid?: boolean;
  amount?: number;
}

type Channel = typeof PAY_TYPE.BALANCE | typeof PAY_TYPE.WX | typeof PAY_TYPE.ALIPAY;

const keyOf = ({feedId}: PayInfo) => `tip ${feedId}`;

/** A provider has said whether he took the money. */
export const tipIsSettled = (payInfo: PayInfo, begun: Begun) => settled({begun, key: keyOf(payInfo)});

/** Tells the payer that the author has his money: for this press, or for an earlier one and nothing was taken now. */
export function tellPaid(tip: Tip, {amount}: PayInfo) {
  if (tip.amount === amount) showRewardStep('paySuccess');
  else showToast({text: `作者已收到你之前的赞赏了哦\n￥${amount / 100}支付没有成功哦`});
}

/** The answer's message says why, and the step stays. */
export function tellRefused({code, message = ''}: Tip) {
  if (code === REFUSALS.tip) showToast({text: message});
}

/** Creates the charge of a tip, unless an earlier press has paid one. */
export async function tipOnce(payInfo: PayInfo, channel: Channel): Promise<Tip> {
  const {feedId, amount} = payInfo;
  const userId = getUserInfo()?.id ?? '';
  let isOwn = false;
  const tip = await payOnce<Tip, {id?: string; userId?: string}>({
    begun: begin(),
    key: keyOf(payInfo),
    amount,
    // any other code than 0 is a refusal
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
            if (typeof code !== 'number') reject(new TypeError('unusable answer'));
            else resolve({...answer, isPaid: code === 0 && channel === PAY_TYPE.BALANCE, amount});
          },
          onFailed: reject,
        });
      });
    },
  });
  // this press has waited for one that may have had another amount or channel
  if (!tip.isPaid && !isOwn) throw new TypeError('the answer to another press');
  return tip;
}
