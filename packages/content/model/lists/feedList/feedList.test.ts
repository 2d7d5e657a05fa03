import {Feed} from '../../records/feed/Feed';
import {testState} from '../testState';
import {getFeedRatouts, getTagFeeds, getUserFeedDrafts, getUserFeedsForContribution} from './selectors';

const feed = (id: string, fields = {}) => new Feed({id, title: `题目${id}`, creatorId: 'u1', ...fields});

const feedIds = (rows: readonly any[]) => rows.map(row => row.feed.id);

test('drafts that were never sent stay in the list when it is refreshed', () => {
  const {dispatch, state} = testState('u1');
  const write = (id: string) => {
    dispatch('CREATE_LOCAL_FEED', {
      userId: 'u1',
      feed: feed(id, {draftArticleId: `a${id}`}),
      article: {id: `a${id}`, title: `题目${id}`},
      operType: 'create',
    } as any);
    dispatch('CREATE_LOCAL_DRAFT', {draftId: id, userId: 'u1'});
  };
  write('local');
  write('deleted');
  dispatch('DELETE_LOCAL_DRAFT', {draftId: 'deleted', userId: 'u1'});

  const drafts = [
    {
      type: 'postFeedDraft',
      feed: feed('s1'),
      article: {id: 'as1', title: '已存', updatedAt: '2024-05-01T08:00:00.000Z'},
    },
    {type: 'postFeedDraft', feed: feed('local'), article: {id: 'x', updatedAt: '2024-05-01T08:00:00.000Z'}},
  ];
  const refresh = (count: number) => {
    dispatch('ADD_DRAFTLIST_DATAS', {userId: 'u1', drafts: drafts.slice(0, count)} as any);
    dispatch('ADD_USER_DRAFTS', {userId: 'u1', drafts: drafts.slice(0, count), pagingMode: 'pageLoad'});
    return getUserFeedDrafts(state(), 'u1').map(draft => draft.draftId);
  };
  expect(refresh(1)).toEqual(['local', 's1']);
  // the backend now also lists a draft with the id "local": it must appear only once
  expect(refresh(2)).toEqual(['s1', 'local']);
  expect(refresh(1)).toEqual(['local', 's1']);
  expect(getUserFeedDrafts(state(), 'u2')).toEqual([]);

  const listed = getUserFeedDrafts(state(), 'u1');
  dispatch('ADD_TAG_FEEDS', {tagName: '诗', feeds: []});
  expect(getUserFeedDrafts(state(), 'u1')).toBe(listed);
});

test('pages are appended or replace the list, and a deleted feed disappears from all lists', () => {
  const {dispatch, state} = testState();
  const all = ['a', 'b', 'c'].map(id => feed(id));
  dispatch('ADD_FEEDLIST_DATAS', {feeds: all});
  dispatch('ADD_TAG_FEEDS', {tagName: '诗', feeds: all.slice(0, 2)});
  const before = getTagFeeds(state(), '诗');
  dispatch('ADD_TAG_FEEDS', {tagName: '诗', feeds: [...all.slice(1), feed('not loaded')]});
  expect(feedIds(getTagFeeds(state(), '诗'))).toEqual(['a', 'b', 'c']);
  expect(getTagFeeds(state(), '诗')[0]).toBe(before[0]);
  dispatch('ADD_TAG_FEEDS', {tagName: '诗', feeds: all.slice(1), pagingMode: 'pageLoad'});
  expect(feedIds(getTagFeeds(state(), '诗'))).toEqual(['b', 'c']);

  dispatch('ADD_USER_FEEDS', {userId: 'u1', feedType: 'article', datas: all.map(each => ({feed: each}))});
  dispatch('ADD_USER_FAV_FEEDS', {userId: 'u2', feeds: all});
  dispatch('DELETE_FEEDS', {feedIds: ['b'], creatorIds: ['u1'], userId: 'u2'});
  expect(state().feedList.toJS()).toMatchObject({
    tagFeeds: {诗: ['c']},
    userFeeds: {u1_article: ['a', 'c']},
    userFavFeeds: {u2: ['a', 'c']},
  });
});

test('articles to contribute can be searched by title and abstract', () => {
  const {dispatch, state} = testState();
  const works = [
    feed('1', {title: '春天'}),
    feed('2', {title: '夏', abstract: '春去'}),
    feed('3', {title: ''}),
    feed('4'),
  ];
  dispatch('ADD_FEEDLIST_DATAS', {feeds: works});
  dispatch('ADD_USER_FEEDS', {userId: 'u1', feedType: 'article', datas: works.map(each => ({feed: each}))});
  const found = (text?: string) => feedIds(getUserFeedsForContribution(state(), 'u1', 'g1', 'article', text));
  expect(found('春')).toEqual(['1', '2']);
  expect(found()).toEqual(['1', '2', '4']);
});

test('saved lists are restored and others stay, and a reset empties all', () => {
  const {dispatch, state} = testState();
  dispatch('CREATE_LOCAL_DRAFT', {draftId: 'new', userId: 'u2'});
  dispatch('REHYDRATE', {
    feedList: {drafts: {u1: ['old']}, userFeeds: {u1: 'broken'}, homeworkFeeds: {u1: ['h']}, tagFeeds: 5},
  });
  expect(state().feedList.toJS()).toMatchObject({drafts: {u1: ['old'], u2: ['new']}, userFeeds: {}, homeworkFeeds: {}});
  dispatch('WEXA_APP_RESET', {});
  expect(state().feedList.drafts.size).toBe(0);
});

test('approving a report changes only its row', () => {
  const {dispatch, state} = testState();
  dispatch('ADD_FEED_RATOUT', {
    ratouts: [
      {metadataId: 'm1', approving: true},
      {metadataId: 'm2', approving: true},
    ],
  });
  dispatch('APPROVE_RATOUT_APPLY', {statusId: 'm2', approverName: '谷雨'});
  expect(getFeedRatouts(state())).toEqual([
    {metadataId: 'm1', approving: true},
    {metadataId: 'm2', approving: false, approverName: '谷雨'},
  ]);
});
