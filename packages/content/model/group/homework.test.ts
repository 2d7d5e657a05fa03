import {getGroupHomeworkFeeds, getTopicCorpusFeeds, getUserGroupHomeworkFeeds, getWeeklyCorpusFeeds} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const handedIn = (statusId: string, feedId: string, score: number) => ({
  status: {id: statusId, type: 'postHomework', group: 'c1', content: feedId, metadataId: `m${statusId}`},
  statusMetadata: {id: `m${statusId}`, score},
  feed: {id: feedId, title: `作业${feedId}`, creatorId: 'u1'},
});

const week = {corpusType: 'weekly', groupId: 'c1', year: 2026, month: 3, week: 2};

const collected = stateAfter([
  [
    'UPDATE_USERS',
    {userList: [{userInfo: {id: 'u1', nickname: '小满'}, userDetail: {id: 'd1', userId: 'u1', school: '一中'}}]},
  ],
  ['ADD_STATUSLIST_DATAS', {datas: [handedIn('s1', 'f1', 3), handedIn('s2', 'f2', 5)]}],
  [
    'ADD_USER_PENNAME_OF_GROUP',
    {
      groupId: 'c1',
      penNameInfos: [
        {userId: 'u1', penName: '听雨'},
        {userId: 'u1', penName: ''},
      ],
    },
  ],
  ['ADD_GROUP_CORPUS_STATUS', {...week, markup: 0, statusIds: ['s1', 's2']}],
  ['ADD_GROUP_CORPUS_STATUS', {...week, markup: 2, statusIds: ['s1']}],
  ['ADD_GROUP_CORPUS_STATUS', {corpusType: 'topic', corpusId: 'k1', statusIds: ['s1']}],
]);

const marked = (state: typeof collected, markup?: number) =>
  getWeeklyCorpusFeeds(state, {...week, markup}).map(({statusId}) => statusId);

test('the homework of a week has scores, pen names and schools, in the requested order', () => {
  expect(getWeeklyCorpusFeeds(collected, {...week, sortBy: 'score'})).toMatchObject([
    {statusId: 's2', score: 5, feed: {title: '作业f2', penName: '听雨'}, creator: {nickname: '小满', school: '一中'}},
    {statusId: 's1', score: 3},
  ]);
  expect(marked(collected, 0)).toEqual(['s1', 's2']);
});

test.each([
  ['if the marks are configured', {feedMarkups: [{value: 2}, {value: 4}]}],
  ['if no marks are configured', {feedMarkups: []}],
])('marked homework moves from the list of its old mark to that of the new one, %s', (_name, configured) => {
  const state = stateAfter(
    [['UPDATE_GROUP_FEED_MARKUP', {...week, ...configured, statusId: 's1', markup: 4}]],
    collected,
  );
  expect([marked(state, 2), marked(state, 4), marked(state)]).toEqual([[], ['s1'], ['s1', 's2']]);
});

test('a custom mark removes the article from the lists of the other marks', () => {
  const state = stateAfter(
    [['UPDATE_GROUP_FEED_MARKUP', {...week, statusId: 's1', customMarkup: ['有画面感']}]],
    collected,
  );
  expect([marked(state, 2), marked(state)]).toEqual([[], ['s1', 's2']]);
});

test('withdrawing an article removes it from the weekly lists; removing it from a corpus needs an action of its own', () => {
  const withdrawn = stateAfter([['UPDATE_ALL_SOCIAL_DATA', {statusId: 's1'}]], collected);
  expect([marked(withdrawn), marked(withdrawn, 2)]).toEqual([['s2'], []]);
  expect(getTopicCorpusFeeds(withdrawn, {corpusId: 'k1'})).toHaveLength(1);
  const removed = stateAfter(
    [['UPDATE_CORPUS_SOCIAL_DATA', {corpusType: 'topic', corpusId: 'k1', statusId: 's1'}]],
    withdrawn,
  );
  expect(getTopicCorpusFeeds(removed, {corpusId: 'k1'})).toEqual([]);
});

test('new homework is listed first, and only once even if it is handed in again', () => {
  const homework = {groupId: 'c1', userId: 'u1', feedId: 'f2', dataType: 'homeworkFeed'};
  const state = stateAfter(
    [
      ['ADD_USER_GROUP_HOMEWORK_FEEDS', {groupId: 'c1', userId: 'u1', statusIds: ['s1']}],
      ['ADD_USER_GROUP_HOMEWORK_FEED', {...homework, statusId: 's2'}],
      ['ADD_USER_GROUP_HOMEWORK_FEED', {...homework, statusId: 's2'}],
      ['ADD_GROUP_HOMEWORK_FEEDS', {groupId: 'c1', markup: 0, statusIds: ['s1', 's2', 'unknown']}],
    ],
    collected,
  );
  expect(getUserGroupHomeworkFeeds(state, 'c1', 'u1').map(({feed}) => feed.id)).toEqual(['f2', 'f1']);
  const deleted = stateAfter([['UPDATE_FEED_ATTRS_SUCCESS', {feedId: 'f1', attrs: {active: 0}}]], state);
  expect(getGroupHomeworkFeeds(deleted, {groupId: 'c1'}).map(({statusId}) => statusId)).toEqual(['s2']);
});
