import '@/app/cells';
import {render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {LibraryList} from './LibraryList';

test('the search text is highlighted in the found titles', async () => {
  await createTestBackend();
  const choice = {category: 'all', searchKey: '海', searchType: 'title', sortBy: 'keyword', tagObject: {}} as const;
  render(
    <Provider store={createAppStore() as any}>
      <LibraryList choice={choice} list={{current: null}} tagsHeight={0} onCount={() => undefined} />
    </Provider>,
  );
  await settle();
  screen.getByText('最后一班地铁开往海底');
  expect(screen.getAllByText('海').length).toBeGreaterThan(0);
});
