import type {Database} from '../database';
import type {Motif} from '../drawings/motifs';
import {publish} from './articles';
import type {Writing} from './texts/writing';

const COLUMN = '意见箱';

const TEXTS = {
  钱包怎么用: `收到的打赏都在钱包里。
打赏别人的时候，可以从钱包里付。一次超过五十元，要用手机收一个验证码。
每个月收入多少、支出多少，钱包按月替你记着。`,
  什么是WEXA里程: `你写过的字，走过的路，都算里程。
每个月，写得多、读的人也多的同学会得到里程。`,
  积分规则: `发布文章、点评别人、邀请朋友，都会得到积分。
送花、送礼物要花积分。
抄来的文章被删掉以后，它带来的积分也会扣掉。
积分不能买卖。写得开心，比积分要紧。`,
  评星说明: `点评的时候，可以给文章一到五颗星。
一颗星：写下来了，这已经比没有写多出很多。
两颗星：有一句话，读的人会停下来看第二遍。
三颗星：事情说清楚了，心情也说清楚了。
四颗星：想推荐给同桌。
五颗星：过了一个星期，还会想起它。
星星是给文章的，不是给人的。先说一处喜欢的地方，再说一处可以改的地方。`,
  什么是活跃度: `学校和班级也有自己的积分，叫作活跃度。
这个月里，每个同学和老师得到的积分都算进去。
一个人写得再多，也比不过一个班都在写。
每个月的第一天，大家从零重新开始。`,
};

const COVERS: Record<keyof typeof TEXTS, Motif> = {
  钱包怎么用: 'card',
  什么是WEXA里程: 'street',
  积分规则: 'garden',
  评星说明: 'night',
  什么是活跃度: 'blackboard',
};

/** Publishes the articles that the client's help links open. They are in the column for feedback. */
export function seedHelpArticles(db: Database) {
  Object.entries(TEXTS).forEach(([title, text], index) => {
    const motif = COVERS[title as keyof typeof TEXTS];
    const writing: Writing = {title, by: '站长老周', text, tags: [], kind: 'notice', groups: [COLUMN], motif};
    publish(db, writing, undefined, 620, 80 + index);
  });
}
