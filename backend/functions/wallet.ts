import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {requireSelf} from '../context';
import {fail} from '../errors';
import {tipFromWallet} from '../notices/tips';
import {pageOf, sortNewestFirst} from '../paging';
import {consumeSmsCode, makeSmsCode} from '../people/smsCodes';
import {walletInfo} from '../people/wallet';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {requireFeed} from '../writing/access';
import type {Handlers} from './handlers';

const CHECK_LIFETIME = 10 * 60000;
const MILES_PAGE = 10;

const isOfKind = (amount: number, kind: 'all' | 'income' | 'pay') =>
  kind === 'all' || (kind === 'pay' ? amount < 0 : amount > 0);

export const walletFunctions = {
  wexaFetchUserWalletInfo: ({userId}, context) => ({
    code: 0,
    wallet: walletInfo(context.db, requireSelf(context, userId).objectId),
  }),

  wexaFetchUserIncomeAndExpenditureRecord({userId, filterType, page, limit = 10}, context) {
    const user = requireSelf(context, userId).objectId;
    const records = context.db.find('WalletRecord', {user}).filter(({amount}) => isOfKind(amount, filterType));
    return {
      datas: pageOf(sortNewestFirst(records), {page, limit}).map(({createdAt, amount, links}) => ({
        createdAt,
        tradeType: amount < 0 ? 'payment' : 'income',
        amount,
        recordLink: links,
      })),
    };
  },

  wexaFetchMilesRecords({userId, page}, context) {
    const records = sortNewestFirst(context.db.find('MilesRecord', {user: requireSelf(context, userId).objectId}));
    return {
      datas: pageOf(records, {page, limit: MILES_PAGE}).map(({createdAt, desc, miles}) => ({
        givenTime: createdAt,
        desc,
        miles,
      })),
    };
  },

  wexaCreatePayChargeInfo({feedId, subject, amount, channel}, context) {
    const {db} = context;
    const payer = context.requireMe();
    if (db.getOrThrow('Feed', feedId).active !== 1) return {code: ERROR_CODES.tip, message: '此文章已被删除'};
    const feed = requireFeed(context, feedId);
    if (feed.creator === payer.objectId) return {code: ERROR_CODES.tip, message: '不能赞赏自己的文章'};
    if (!Number.isSafeInteger(amount) || amount <= 0) return {code: ERROR_CODES.tip, message: '金额不正确'};
    if (channel === 'balance') {
      const message = tipFromWallet(db, {payer, feed, amount});
      return message ? {code: ERROR_CODES.tip, message} : {code: 0};
    }
    const charge = {user: payer.objectId, feed: feedId, channel, amount, subject, isPaid: false};
    const {objectId: id} = db.create('Charge', charge);
    return {code: 0, charge: {id, channel, amount, subject, payUrl: `${ORIGIN_PLACEHOLDER}/pay/${id}`}};
  },

  wexaGetPayCheckSmsCode({mobilePhoneNumber}, {db, requireMe, printMessage}) {
    if (!mobilePhoneNumber || requireMe().mobilePhoneNumber !== mobilePhoneNumber) fail(403);
    printMessage(`发给 ${mobilePhoneNumber} 的支付验证码：${makeSmsCode(db, mobilePhoneNumber)}`);
    return {code: 0, message: '验证码已发送'};
  },

  wexaVerifyPayCheckSmsCode({mobilePhoneNumber, code}, context) {
    const {db, requireMe} = context;
    const {objectId: user, mobilePhoneNumber: own} = requireMe();
    if (!own || own !== mobilePhoneNumber) fail(403);
    consumeSmsCode(context, code, own);
    db.removeAll('PayCheck', {user});
    db.create('PayCheck', {user, expires: new Date(Date.now() + CHECK_LIFETIME).toISOString()});
    return {code: 0};
  },
} satisfies Handlers;
