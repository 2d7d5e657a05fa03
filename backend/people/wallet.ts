import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {PayChannel, WalletInfo} from '@/packages/common/contract/wallet';
import type {Database, Row} from '../database';
import {monthOf} from '../times';
import {feedLink, notify, userLink} from './notices';

declare module '../database' {
  interface Tables {
    /** Money that came and went, in signed cents; what a wallet holds is their sum. */
    WalletRecord: {
      user: string;
      amount: number;
      links: LinkSegment[];
      /** Earned with miles. */
      isForMiles?: boolean;
    };
    MilesRecord: {user: string; miles: number; desc?: string};
    /** A tip that waits for a payment provider. */
    Charge: {user: string; feed: string; channel: PayChannel; amount: number; subject: string; isPaid: boolean};
    /** Somebody has proved his number for one large payment. */
    PayCheck: {user: string; expires: string};
  }
}

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);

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

interface Tip {
  payer: Row<'_User'>;
  feed: Row<'Feed'>;
  amount: number;
  /** Now, unless said otherwise. */
  createdAt?: string;
}

/** The author gets the money, and hears of it. */
export function tip(db: Database, {payer, feed, amount, createdAt}: Tip) {
  const {objectId, creator} = feed;
  db.create('Reward', {feed: objectId, user: payer.objectId, amount, createdAt});
  const links = [userLink(payer), {text: '赞赏了你的文章'}, feedLink(feed)];
  db.create('WalletRecord', {user: creator, amount, links, createdAt});
  notify({db, me: payer}, creator, 'SYSTEM', links, {}, createdAt);
}

const LARGE = 5000;

/** Takes the money out of the payer's wallet; answers why not. A large amount uses up the proof of his number. */
export function tipFromWallet(db: Database, given: Tip): string | undefined {
  const {payer, feed, amount, createdAt} = given;
  const user = payer.objectId;
  if (balanceOf(db, user) < amount) return '余额不足';
  if (amount >= LARGE) {
    const now = new Date().toISOString();
    const check = db.find('PayCheck', {user}).find(({expires}) => expires > now);
    if (!check) return '请先完成支付验证';
    db.remove('PayCheck', check.objectId);
  }
  db.create('WalletRecord', {user, amount: -amount, links: [{text: '赞赏文章'}, feedLink(feed)], createdAt});
  tip(db, given);
  return undefined;
}
