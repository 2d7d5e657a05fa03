import {render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {action} from '@/packages/common/actions';
import {logOut} from '@/packages/user/actions/session';
import {fetchFeedContent, fetchUserGroupsByType} from '../actions';
import {startContent} from '../actions/startContent.fixture';
import {feedById} from '../model/feed/lookups';
import {getGroupIdsByPath} from '../model/group/selectors/groups';
import {FeedVersionDetailContainer} from './FeedVersionDetailContainer';
import {PublishContainer} from './PublishContainer';

const viewPropsOf = (store: object, Shown: any, own: object = {}) => {
  const view = jest.fn(_ => null);
  const {unmount} = render(
    <Provider store={store as any}>
      <Shown component={view} {...own} />
    </Provider>,
  );
  unmount();
  return view.mock.lastCall![0] as any;
};

test('PublishContainer provides the author and his classes, and works without a signed-in user', async () => {
  const {store} = await startContent('林小满');
  const userId = idFromName('林小满');
  await store.dispatch(fetchUserGroupsByType({userId, groupType: 'classSite'}));
  const groupIds = getGroupIdsByPath(store.getState(), ['userGroupRelation', 'user', userId, 'classSite']) as string[];
  store.dispatch(action('SET_GROUP_ID_LIST', {listPropName: 'userClassGroups', middlePath: [userId], groupIds}));
  const shown = viewPropsOf(store, PublishContainer, {injectedProps: {avatar: () => '别的'}});
  expect(shown).toMatchObject({activeUserId: userId, nickname: '林小满', avatar: '别的'});
  expect([...shown.classSites].map(({name}) => name)).toEqual(['初中2班']);
  expect(shown.activeUserInfo.nickname).toBe('林小满');
  await store.dispatch(logOut());
  expect(viewPropsOf(store, PublishContainer)).toMatchObject({nickname: '', avatar: '', activeUserInfo: undefined});
});

test('a version of an article is shown with the author of its feed, or without a `feedId` with the current user', async () => {
  const {store} = await startContent('林小满');
  const id = feedId('第十七路公交车');
  await store.dispatch(fetchFeedContent({feedId: id}));
  const {articleId} = feedById(store.getState(), id);
  const nameOf = (own: object) => viewPropsOf(store, FeedVersionDetailContainer, {articleId, ...own}).creator.nickname;
  expect([nameOf({feedId: id}), nameOf({})]).toEqual(['许多多', '林小满']);
  expect(viewPropsOf(store, FeedVersionDetailContainer, {articleId}).article.content).toContain('十一站');
});
