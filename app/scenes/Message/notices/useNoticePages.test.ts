import type {MessageFields} from '@/packages/messaging/records/Message';
import {withoutGaps} from './useNoticePages';

const notice = (conversation: string, time: number) =>
  ({id: `${conversation}${time}`, conversation, time}) as MessageFields;
const msgs = [notice('like', 9), notice('fav', 8), notice('like', 7), notice('fav', 3), notice('fav', 1)];

test.each<[string, string[], number[]]>([
  ['the last two notices are hidden while older likes can still load above them', [], [9, 8, 7]],
  ['all notices show when all likes have loaded', ['like'], [9, 8, 7, 3, 1]],
  ['the last two notices are hidden even if all favourites have loaded', ['fav'], [9, 8, 7]],
])('%s', (_why, ended, shown) => {
  const convs = ['like', 'fav', undefined];
  const hasEnded = (id: string) => ended.includes(id);
  expect(withoutGaps({msgs, convs, hasEnded}).map(({time}) => time)).toEqual(shown);
});
