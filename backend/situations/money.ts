import type {Database, Tables} from '../database';
import {idOf} from '../ids';
import {tipFromWallet} from '../notices/tips';
import {settleInvite} from '../people/invites';
import {daysAgo, sometimeSince, today} from '../times';
import {ownFeeds} from '../writing/userDetails';

const INVITES: Record<string, string[]> = {
  林小满: ['唐果', '方小圆', '柳如眉'],
  沈砚秋: ['孟夏', '高小帆'],
  站长老周: ['乔木木'],
};

/** Everybody here has money to begin with. */
const HOLDERS = ['林小满', '沈砚秋', '站长老周', '江一苇', '许多多'];
const PRIZES = [75, 45, 15];
const MONTHS = 12;

const TIPS: [from: string, to: string, cents: number][] = [
  ['江一苇', '林小满', 600],
  ['许多多', '林小满', 100],
  ['沈砚秋', '林小满', 1000],
  ['站长老周', '沈砚秋', 2000],
  ['江一苇', '沈砚秋', 888],
  ['林小满', '唐果', 100],
  ['林小满', '许多多', 200],
  ['林小满', '陆听潮', 150],
  ['沈砚秋', '苏木槿', 500],
  ['站长老周', '顾北辰', 300],
];

function invites(db: Database) {
  for (const [inviter, newcomers] of Object.entries(INVITES)) {
    const code = db.first('UserDetail', {userId: idOf(inviter)})?.inviteCode ?? '';
    for (const [index, nickname] of newcomers.entries()) {
      const invited = idOf(nickname);
      const {createdAt} = db.need('_User', invited);
      db.create('Invite', {inviter: idOf(inviter), invited, code, status: 'registed', createdAt});
      settleInvite(db, invited, daysAgo(20.6 + index * 8));
    }
  }
}

function wallets(db: Database) {
  // in the last days of a month, so that each has one
  const settled = Number(today().slice(8)) + 4;
  const pay = (user: string, days: number, record: Pick<Tables['WalletRecord'], 'amount' | 'links' | 'isForMiles'>) =>
    db.create('WalletRecord', {...record, user, createdAt: daysAgo(days)});
  for (const user of HOLDERS.map(idOf)) {
    for (const days of PRIZES) pay(user, days, {amount: 5000, links: [{text: '写作活动奖金'}]});
    pay(user, 20, {amount: 150, links: [{text: '里程收益'}], isForMiles: true});
    for (let month = MONTHS; month > 0; month -= 1) {
      const createdAt = daysAgo(settled + (month - 1) * 30.44);
      db.create('MilesRecord', {user, miles: 0.5 + (month % 4) / 4, createdAt});
    }
  }
  for (const [from, to, amount] of TIPS) {
    const feed = ownFeeds(db, idOf(to)).find(({title}) => title)!;
    const createdAt = sometimeSince(feed.createdAt, from + to);
    tipFromWallet(db, {payer: db.need('_User', idOf(from)), feed, amount, createdAt});
  }
}

export function money(db: Database) {
  invites(db);
  wallets(db);
  const expires = daysAgo(-200);
  db.create('Membership', {userId: idOf('苏木槿'), name: '年度会员', expires});
}
