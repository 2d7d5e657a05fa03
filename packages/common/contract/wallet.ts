import type {LinkSegment} from './shapes';

/** Whole cents. */
export interface WalletInfo {
  balance: number;
  /** Decimal. */
  miles: number;
  milesIncome: number;
  /** By year and month, 1 to 12. */
  monthCount: {[year: string]: {[month: string]: {income: number; pay: number}}};
}

export interface WalletEntry {
  createdAt: string;
  /** "payment" goes out. */
  tradeType: 'payment' | 'income';
  /** Signed. */
  amount: number;
  recordLink: LinkSegment[];
}

export type PayChannel = 'balance' | 'wx' | 'alipay';

/** For the app of a payment provider; it becomes a tip when `payUrl` is posted to. */
interface PayCharge {
  id: string;
  channel: PayChannel;
  amount: number;
  subject: string;
  payUrl: string;
}

/** Everybody's own money. */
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
  /** Tips the author of a feed. 30001 comes with the reason why not. */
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
  /** Opens one large payment. */
  wexaVerifyPayCheckSmsCode: {params: {mobilePhoneNumber: string; code: string}; answer: {code: number}};
}
