import {
  getFilterGroupStatusSortByFeed,
  getRecGroupIdsByInbox,
  getRecGroupStatusByInbox,
  getSocialStatus,
  getSocialStatusIds,
  getStatusCreatedAt,
} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const DAY = 86_400_000;
const ago = (days: number) => new Date(Date.now() - days * DAY).toISOString();

const contribution = (id: string, days: number, markup?: number) => ({
  status: {
    id,
    group: 'g1',
    content: `f${id}`,
    contributor: 'u2',
    metadataId: `m${id}`,
    createdAt: ago(days),
    updatedAt: ago(days - 1),
  },
  statusMetadata: {id: `m${id}`, markup, score: days},
  feed: {id: `f${id}`, creatorId: 'u1', tags: ['诗歌'], pubTime: ago(0), createdAt: ago(0)},
});

const inbox = {userId: 'abst', inboxType: 'default'};

const filled = stateAfter([
  ['ADD_GROUP_INFOS', {groupInfos: [{id: 'g1', name: '诗歌专栏'}]}],
  ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'g1', members: [{userId: 'u1', penName: '听雨'}]}]}],
  ['ADD_STATUSLIST_DATAS', {datas: [contribution('1', 8), contribution('2', 0, 3), contribution('3', 2)]}],
  ['ADD_SOCIAL_STATUS', {...inbox, statusIds: ['1', '3', 'unknown']}],
  ['ADD_SOCIAL_STATUS', {...inbox, statusIds: ['2'], searchKey: ''}],
  ['ADD_SOCIAL_FILTER_GROUP_STATUS', {...inbox, statusIds: ['1', '2'], groupId: 'g1'}],
  ['ADD_SOCIAL_FILTER_GROUP_STATUS', {...inbox, statusIds: ['3'], groupId: 'g1'}],
]);

test('an inbox lists contributions, newest first, with the pen names of their authors in the group', () => {
  expect(getSocialStatusIds(filled, undefined, 'abst', 'default').toArray()).toEqual(['2', '1', '3', 'unknown']);
  const rows = getSocialStatus(filled, 'article', 'abst', 'default');
  expect(rows.map(({statusId}) => statusId)).toEqual(['2', '3', '1']);
  expect(rows[0]).toMatchObject({
    contributor: 'u2',
    penName: '听雨',
    group: {name: '诗歌专栏'},
    metadata: {markup: 3},
    feed: {id: 'f2'},
  });
  expect(getStatusCreatedAt(filled, '1')).toBe(filled.feed.statusById.get('1')?.updatedAt);
});

test('a new contribution leaves the other rows the same objects', () => {
  const rows = getSocialStatus(filled, 'article', 'abst', 'default');
  const more = stateAfter(
    [
      ['ADD_STATUSLIST_DATAS', {datas: [contribution('4', -1)]}],
      ['ADD_SOCIAL_STATUS', {...inbox, statusIds: ['4']}],
    ],
    filled,
  );
  const [newest, ...others] = getSocialStatus(more, 'article', 'abst', 'default');
  expect(newest.statusId).toBe('4');
  others.forEach((row, index) => {
    expect(row).toBe(rows[index]);
  });
});

test.each([
  ['all articles sorted by score', {label: [], date: '', markup: 0, tab: 'score'}, ['1', '3', '2']],
  ['only one mark', {label: [], markup: 3}, ['2']],
  ['by the time of the contribution, not of the article', {label: [], date: '一周内', markup: 0}, ['2', '3']],
  ['by labels', {label: ['散文'], markup: 0}, []],
  ['nothing if `label` is missing', {markup: 0}, []],
])('the articles of a group can be filtered: %s', (_name, filter, statusIds) => {
  const rows = getFilterGroupStatusSortByFeed(filled, 'article', 'abst', 'default', '', 'g1', filter);
  expect(rows.map(({statusId}) => statusId)).toEqual(statusIds);
});

test('a removed contribution disappears only from the inbox of this type', () => {
  const remove = (isReceiver?: boolean) =>
    stateAfter([['DELETE_SOCIAL_STATUS', {userId: 'abst', isReceiver, statuses: [{statusId: '2'}]}]], filled);
  expect(getSocialStatus(remove(true), 'article', 'abst', 'default')).toHaveLength(2);
  expect(getSocialStatus(remove(), 'article', 'abst', 'default')).toHaveLength(3);
});

test('a plate lists the columns recommended in it', () => {
  const recTime = ago(1);
  const state = stateAfter(
    [
      ['ADD_STATUSLIST_DATAS', {datas: [{status: {id: 'r1', content: 'g1', createdAt: recTime}}]}],
      [
        'ADD_SOCIAL_STATUS',
        {userId: 'plate', inboxType: 'recommendGroups', feedType: 'interest', statusIds: ['r1', 'unknown']},
      ],
    ],
    filled,
  );
  expect(getRecGroupStatusByInbox(state, 'interest', 'plate', 'recommendGroups')).toMatchObject([
    {name: '诗歌专栏', recTime, statusId: 'r1'},
  ]);
  expect(getRecGroupIdsByInbox(state, 'interest', 'plate', 'recommendGroups')).toEqual(['g1']);
});
