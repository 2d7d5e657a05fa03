import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {PayChannel, WalletInfo} from '@/packages/common/contract/wallet';
import type {Database} from '../database';
import {sum} from '../paging';
import {monthOf} from '../times';

declare module '../database' {
  interface Tables {
    /** Money that a user received or spent (negative), in cents. The balance of a wallet is the sum. */
    WalletRecord: {
      user: string;
      amount: number;
      links: LinkSegment[];
      /** Earned with miles. */
      isForMiles?: boolean;
    };
    MilesRecord: {user: string; miles: number; desc?: string};
    /** A tip to be paid through a payment provider. */
    Charge: {user: string; feed: string; channel: PayChannel; amount: number; subject: string; isPaid: boolean};
    /** The user has entered an SMS code, which allows one large payment. */
    PayCheck: {user: string; expires: string};
  }
}

export const balanceOf = (db: Database, user: string) => sum(db.find('WalletRecord', {user}).map(({amount}) => amount));

export function walletInfo(db: Database, user: string): WalletInfo {
  const records = db.find('WalletRecord', {user});
  const monthCount: WalletInfo['monthCount'] = {};
  for (const {createdAt, amount} of records) {
    const [year, month] = monthOf(createdAt).split('-').map(Number);
    monthCount[year] ??= {};
    const {income, pay} = monthCount[year][month] ?? {income: 0, pay: 0};
    monthCount[year][month] = amount < 0 ? {income, pay: pay - amount} : {income: income + amount, pay};
  }
  return {
    balance: balanceOf(db, user),
    miles: sum(db.find('MilesRecord', {user}).map(({miles}) => miles)),
    milesIncome: sum(records.filter(({isForMiles}) => isForMiles).map(({amount}) => amount)),
    monthCount,
  };
}
