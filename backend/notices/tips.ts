import {LARGE_TIP} from '@/packages/common/contract/limits';
import type {Database, Row} from '../database';
import {feedLink, userLink} from '../links';
import {balanceOf} from '../people/wallet';
import {notify} from './notices';

interface Tip {
  payer: Row<'_User'>;
  feed: Row<'Feed'>;
  amount: number;
  /** Missing for a tip that is paid now. */
  createdAt?: string;
}

/** Credits a tip to the author's wallet, and notifies the author. */
export function creditTip(db: Database, {payer, feed, amount, createdAt}: Tip) {
  const {objectId, creator} = feed;
  db.create('Reward', {feed: objectId, user: payer.objectId, amount, createdAt});
  const links = [userLink(payer), {text: '赞赏了你的文章'}, feedLink(feed)];
  db.create('WalletRecord', {user: creator, amount, links, createdAt});
  notify({db, me: payer}, creator, 'SYSTEM', links, {}, createdAt);
}

/** Pays a tip from the payer's wallet, or returns the reason why not. Each large tip needs an SMS check of its own. */
export function tipFromWallet(db: Database, given: Tip): string | undefined {
  const {payer, feed, amount, createdAt} = given;
  const user = payer.objectId;
  if (balanceOf(db, user) < amount) return '余额不足';
  if (amount >= LARGE_TIP) {
    const now = new Date().toISOString();
    const check = db.find('PayCheck', {user}).find(({expires}) => expires > now);
    if (!check) return '请先完成支付验证';
    db.remove('PayCheck', check.objectId);
  }
  db.create('WalletRecord', {user, amount: -amount, links: [{text: '赞赏文章'}, feedLink(feed)], createdAt});
  creditTip(db, given);
  return undefined;
}
