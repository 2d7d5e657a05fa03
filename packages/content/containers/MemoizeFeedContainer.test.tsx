import {act, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {addFeedFav} from '../actions/feedFavourites';
import {fetchFeedContent, fetchFeedContentSimple} from '../actions/feedReading';
import {startContent} from '../actions/startContent.fixture';
import {MemoizeFeedContainer} from './MemoizeFeedContainer';

const SHOWN = feedId('外婆的秤');
const OTHER = feedId('第十七路公交车');

test('an article re-renders only when something that it shows has changed', async () => {
  const {store} = await startContent('林小满');
  const dispatch = (action: unknown) => act(async () => store.dispatch(action as any));
  await dispatch(fetchFeedContent({feedId: SHOWN}));

  const draw = jest.fn(({title, nickname}) => <Text>{`${title} ${nickname}`}</Text>);
  render(
    <Provider store={store as any}>
      <MemoizeFeedContainer feedId={SHOWN} component={draw} />
    </Provider>,
  );
  expect(screen.getByText('外婆的秤 林小满')).toBeTruthy();
  const before = draw.mock.calls.length;
  await dispatch(fetchFeedContentSimple({feedId: OTHER}));
  await dispatch(fetchUserInfo({userId: idFromName('许多多')}));
  expect(draw).toHaveBeenCalledTimes(before);
  await dispatch(addFeedFav({feedId: SHOWN}));
  expect(draw.mock.calls.length).toBeGreaterThan(before);
  expect(draw.mock.lastCall?.[0]).toMatchObject({favFlag: true});
});
