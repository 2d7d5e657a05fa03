import {waitFor} from '@testing-library/react-native';
import {useLayoutEffect} from 'react';
import {create} from 'react-test-renderer';
import {loadOnce, useLoaded} from './useLoaded';

const surroundings = globalThis as {IS_REACT_ACT_ENVIRONMENT?: boolean};
const load = async () => 'here';

/** Its code comes right after it has been drawn, before other effects. */
function Page() {
  const {value = 'awaited'} = useLoaded(load);
  useLayoutEffect(() => void loadOnce(load), []);
  return value;
}

test('code that comes between drawing and effects is drawn', async () => {
  // within `act` nothing comes between them
  surroundings.IS_REACT_ACT_ENVIRONMENT = false;
  const page = create(<Page />, {unstable_isConcurrent: true} as never);
  await waitFor(() => expect(page.toJSON()).toBe('here'));
  page.unmount();
});
