import {currentAccount} from '@/app/services/currentStore';
import type {AnswerOf} from '@/packages/common/contract';
import {payOnce, settled} from '@/packages/common/payOnce';
import {fetchFeedRewardRecord} from '@/packages/content/api/feedGifts';
import {createPayCharge, getUserInfo, PAY_TYPE, type PayInfo} from '../PayActions';

interface Tip extends Partial<AnswerOf<'wexaCreatePayChargeInfo'>> {
  code: number;
  /** The author has the money; otherwise a provider takes it by `charge`. */
  isPaid?: boolean;
}

type Channel = typeof PAY_TYPE.BALANCE | typeof PAY_TYPE.WX | typeof PAY_TYPE.ALIPAY;

const keyOf = ({feedId}: PayInfo) => `tip ${feedId}`;

/** A provider has said whether he took the money. */
export const tipIsSettled = (payInfo: PayInfo, payer?: string) => settled({payer: () => payer, key: keyOf(payInfo)});

/** Creates the charge of a tip, unless an earlier press has paid it. */
export function tipOnce(payInfo: PayInfo, channel: Channel): Promise<Tip> {
  const {feedId} = payInfo;
  const userId = getUserInfo()?.id ?? '';
  return payOnce<Tip, {id?: string; userId?: string}>({
    payer: currentAccount,
    key: keyOf(payInfo),
    // any other code than 0 is a refusal
    isSettled: ({code, isPaid}) => isPaid === true || code !== 0,
    fetchGiven: async page => (await fetchFeedRewardRecord({feedId, page})).datas,
    isSame: tip => tip.userId === userId,
    answerOf: () => ({code: 0, isPaid: true}),
    pay: () =>
      new Promise((resolve, reject) => {
        createPayCharge({
          ...payInfo,
          channel,
          onSuccess(answer) {
            const {code} = answer;
            if (typeof code !== 'number') reject(new TypeError('unusable answer'));
            else resolve({...answer, isPaid: code === 0 && channel === PAY_TYPE.BALANCE});
          },
          onFailed: reject,
        });
      }),
  });
}
