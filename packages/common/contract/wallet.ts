import type {LinkSegment} from './shapes';

/** Amounts are in cents. */
export interface WalletInfo {
  balance: number;
  /** May have decimals. */
  miles: number;
  milesIncome: number;
  /** Income and expenses by year and month (1 to 12). */
  monthCount: {[year: string]: {[month: string]: {income: number; pay: number}}};
}

export interface WalletEntry {
  createdAt: string;
  /** "payment" is money spent. */
  tradeType: 'payment' | 'income';
  /** In cents; negative for a payment. */
  amount: number;
  recordLink: LinkSegment[];
}

export type PayChannel = 'balance' | 'wx' | 'alipay';

/** Data for the app of the payment provider. With the local backend, a POST to `payUrl` completes the payment. */
interface PayCharge {
  id: string;
  channel: PayChannel;
  amount: number;
  subject: string;
  payUrl: string;
}

/** The caller's own wallet. */
export interface WalletFunctions {
  wexaFetchUserWalletInfo: {params: {userId: string}; answer: {code: number; wallet: WalletInfo}};
  wexaFetchUserIncomeAndExpenditureRecord: {
    params: {userId: string; filterType: 'all' | 'income' | 'pay'; page?: number; limit?: number};
    answer: {datas: WalletEntry[]};
  };
  wexaFetchMilesRecords: {
    params: {userId: string; page?: number};
    answer: {datas: {givenTime: string; desc?: string; miles: number}[]};
  };
  /** Tips the author of a feed. `code` 30001: refused, and `message` says why. */
  wexaCreatePayChargeInfo: {
    params: {
      feedId: string;
      subject: string;
      body: string;
      amount: number;
      channel: PayChannel;
      goodsType: 'reward';
    };
    answer: {code: number; charge?: PayCharge; message?: string};
  };
  wexaGetPayCheckSmsCode: {
    params: {mobilePhoneNumber: string; amount: number};
    answer: {code: number; message: string};
  };
  /** Allows one payment of `LARGE_TIP` or more. */
  wexaVerifyPayCheckSmsCode: {params: {mobilePhoneNumber: string; code: string}; answer: {code: number}};
}
