import {act, render} from '@testing-library/react-native';
import {memo} from 'react';
import {Provider} from 'react-redux';
import {legacy_createStore as createStore} from 'redux';
import {type ActionPayloads, type ActionType, action} from '@/packages/common/actions';
import {combineSlices} from '@/packages/common/slices';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {reducer as user} from '@/packages/user/reducer';
import {Feed} from '../model/records/feed/Feed';
import {contentReducers} from '../model/reducers';
import {FeedListContainer} from './FeedListContainer';

const ROWS = 500;

const drawn: string[] = [];

const Row = memo(({feed}: {feed: Feed}) => {
  drawn.push(feed.id!);
  return null;
});

const List = ({datas}: {datas: {feed: Feed}[]}) => {
  drawn.push('list');
  return datas.map(({feed}) => <Row key={feed.id} feed={feed} />);
};

test('two mounted lists of 500 rows re-render only the rows that have changed', () => {
  const store = createStore(combineSlices({user, ...contentReducers}) as any);
  const dispatch = <T extends ActionType>(type: T, payload: ActionPayloads[T]) =>
    act(() => void store.dispatch(action(type, payload)));
  const feeds = Array.from(
    {length: ROWS},
    (_, n) => new Feed({id: `f${n}`, title: `第 ${n} 篇`, creatorId: `u${n % 9}`}),
  );
  dispatch('ADD_FEEDLIST_DATAS', {feeds});
  dispatch('ADD_TAG_FEEDS', {tagName: '诗', feeds});
  dispatch('ADD_USER_FEEDS', {userId: 'u1', feedType: 'article', datas: feeds.map(feed => ({feed}))});

  render(
    <Provider store={store as any}>
      <FeedListContainer dataType="tagFeed" tagName="诗" component={List} />
      <FeedListContainer dataType="userFeed" userId="u1" component={List} />
    </Provider>,
  );
  expect(drawn).toHaveLength(2 * (ROWS + 1));

  drawn.length = 0;
  dispatch('ADD_FEEDLIST_DATAS', {feeds: [new Feed({id: 'other', title: '别处'})]});
  dispatch('ADD_FEED_ARTICLE_BY_ID', {article: {id: 'a1', content: '正文'}});
  dispatch('ADD_USER_INFOS', {userList: [new UserInfo({id: 'stranger'})]});
  dispatch('ADD_COMMENTS', {comments: [{id: 'c1', text: '好'}]});
  expect(drawn).toEqual([]);
  dispatch('INCR_FEED_READ_COUNT', {feedId: 'f7', readCount: 1});
  expect(drawn).toEqual(['list', 'f7', 'list', 'f7']);
});
