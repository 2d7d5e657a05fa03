import type {Database, Row, Tables} from '../database';
import {idFromName} from '../ids';
import {tipFromWallet} from '../notices/tips';
import {sum} from '../paging';
import {isPerson} from '../people/accounts';
import {rewardInvite} from '../people/invites';
import {daysAgo, hoursLater, latest, sometimeSince} from '../times';
import {publicOriginalsBy} from '../writing/userDetails';
import {madeUpCount} from './articles';

const INVITES: Record<string, string[]> = {
  林小满: ['唐果', '方小圆', '柳如眉'],
  沈砚秋: ['孟夏', '高小帆'],
  站长老周: ['乔木木'],
};

/** People who have money from the start. */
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
    const code = db.first('UserDetail', {userId: idFromName(inviter)})?.inviteCode ?? '';
    for (const nickname of newcomers) {
      const invited = idFromName(nickname);
      const {createdAt} = db.getOrThrow('_User', invited);
      db.create('Invite', {inviter: idFromName(inviter), invited, code, status: 'registed', createdAt});
      rewardInvite(db, invited, hoursLater(createdAt, 20));
    }
  }
}

function wallets(db: Database) {
  const pay = (user: string, days: number, record: Pick<Tables['WalletRecord'], 'amount' | 'links' | 'isForMiles'>) =>
    db.create('WalletRecord', {...record, user, createdAt: daysAgo(days)});
  HOLDERS.map(idFromName).forEach((user, index) => {
    for (const days of PRIZES) pay(user, days - index * 2.3, {amount: 5000, links: [{text: '写作活动奖金'}]});
    const income = {amount: 150 + index * 35, links: [{text: '里程收益'}], isForMiles: true};
    pay(user, 20 - index * 1.7, income);
  });
  for (const [from, to, amount] of TIPS) {
    const feed = publicOriginalsBy(db, idFromName(to)).find(({title}) => title)!;
    const createdAt = sometimeSince(feed.createdAt, from + to);
    tipFromWallet(db, {payer: db.getOrThrow('_User', idFromName(from)), feed, amount, createdAt});
  }
}

/**
 * Gives authors miles at the end of each month: `HOLDERS` get a made-up number for each of the last twelve months.
 * Others get one mile for each 100 readers of the articles that they published in the last month.
 */
export function grantMonthlyMiles(db: Database) {
  const now = new Date();
  const earners = db.find('_User', user => isPerson(user) || HOLDERS.includes(user.nickname));
  for (const {objectId: user, nickname, createdAt: came} of earners) {
    const isHolder = HOLDERS.includes(nickname);
    const records = db.find('MilesRecord', {user}).filter(({desc}) => !desc);
    const settled = latest([came, ...records.map(({createdAt}) => createdAt)]);
    for (let month = isHolder ? MONTHS - 1 : 0; month >= 0; month -= 1) {
      const createdAt = new Date(now.getFullYear(), now.getMonth() - month, 1, 0, -1).toISOString();
      if (createdAt <= settled) continue;
      const begin = new Date(now.getFullYear(), now.getMonth() - month - 1, 1).toISOString();
      const isOfMonth = ({pubTime}: Row<'Feed'>) => pubTime >= begin && pubTime <= createdAt;
      const reads = publicOriginalsBy(db, user).flatMap(feed => (isOfMonth(feed) ? feed.readCount : []));
      const miles = (isHolder ? madeUpCount(nickname + createdAt.slice(0, 7), 30, 190) : sum(reads)) / 100;
      if (miles) db.create('MilesRecord', {user, miles, createdAt});
    }
  }
}

export function seedMoney(db: Database) {
  invites(db);
  wallets(db);
  grantMonthlyMiles(db);
  const expires = daysAgo(-200);
  db.create('Membership', {userId: idFromName('苏木槿'), name: '年度会员', expires});
}
