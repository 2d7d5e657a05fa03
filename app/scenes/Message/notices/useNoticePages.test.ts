import type {MessageFields} from '@/packages/messaging/records/Message';
import {withoutGaps} from './useNoticePages';

const notice = (conversation: string, time: number) =>
  ({id: `${conversation}${time}`, conversation, time}) as MessageFields;
const msgs = [notice('like', 9), notice('fav', 8), notice('like', 7), notice('fav', 3), notice('fav', 1)];

test.each<[string, string[], number[]]>([
  ['older likes would come in above the last two', [], [9, 8, 7]],
  ['all likes are there', ['like'], [9, 8, 7, 3, 1]],
  ['all favourites are there, but not all likes', ['fav'], [9, 8, 7]],
])('%s', (_why, ended, shown) => {
  const convs = ['like', 'fav', undefined];
  const hasEnded = (id: string) => ended.includes(id);
  expect(withoutGaps({msgs, convs, hasEnded}).map(({time}) => time)).toEqual(shown);
});
