import type {Database} from '../database';
import {publish} from './articles';

const TEXTS = {
  钱包怎么用: `收到的打赏和活动奖金都在钱包里。
打赏别人的时候，可以从钱包里付。一次超过五十元，要用手机收一个验证码。
每个月收入多少、支出多少，钱包按月替你记着。`,
  什么是WEXA里程: `你写过的字，走过的路，都算里程。
每个月，写得多、读的人也多的同学会得到里程。
里程会带来收益，收益进到你的钱包里。`,
  积分规则: `发布文章、点评别人、邀请朋友，都会得到积分。
送花、送礼物要花积分。
抄来的文章被删掉以后，它带来的积分也会扣掉。
积分不能买卖。写得开心，比积分要紧。`,
};

/** What the help links of the pages open. */
export function help(db: Database) {
  for (const [title, text] of Object.entries(TEXTS)) {
    publish(db, {title, by: '站长老周', text, tags: [], kind: 'reprint', cover: false}, undefined, 620);
  }
}
