import {fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {settle} from '@/backend/testBackend.fixture';
import {HiddenContext} from './hiddenLists';
import {RefreshListView} from './RefreshListView';

const ROWS = Array.from({length: 100}, (_, index) => `第${index}行`);
const VIEWPORT = {width: 300, height: 500};

const page = (isOutOfSight: boolean) => (
  <HiddenContext value={isOutOfSight}>
    <RefreshListView
      testID="list"
      data={ROWS}
      initialNumToRender={5}
      keyExtractor={row => row}
      getItemLayout={(_, index) => ({index, length: 50, offset: 50 * index})}
      renderItem={({item}) => <Text>{item}</Text>}
    />
  </HiddenContext>
);

test('a hidden list renders the rows for its scroll position only when it becomes visible', async () => {
  const {rerender} = render(page(true));
  const list = screen.getByTestId('list');
  fireEvent(list, 'layout', {nativeEvent: {layout: VIEWPORT}});
  fireEvent(list, 'contentSizeChange', 300, 5000);
  fireEvent.scroll(list, {
    nativeEvent: {contentOffset: {x: 0, y: 2000}, contentSize: {width: 300, height: 5000}, layoutMeasurement: VIEWPORT},
  });
  await settle(100);
  expect(screen.getAllByText(/行$/)).toHaveLength(5);
  rerender(page(false));
  await settle();
  expect(screen.getByText('第45行')).toBeTruthy();
});
