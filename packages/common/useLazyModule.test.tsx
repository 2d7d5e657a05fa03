import {waitFor} from '@testing-library/react-native';
import {useLayoutEffect} from 'react';
import {create} from 'react-test-renderer';
import {loadOnce, useLazyModule} from './useLazyModule';

const surroundings = globalThis as {IS_REACT_ACT_ENVIRONMENT?: boolean};
const load = async () => 'here';

/** A page whose code arrives after the first render, but before the effect of `useLazyModule`. */
function Page() {
  const {value = 'awaited'} = useLazyModule(load);
  useLayoutEffect(() => void loadOnce(load), []);
  return value;
}

test('code that arrives between the first render and its effects is shown', async () => {
  // `act` would run the effects right after the render
  surroundings.IS_REACT_ACT_ENVIRONMENT = false;
  const page = create(<Page />, {unstable_isConcurrent: true} as never);
  await waitFor(() => expect(page.toJSON()).toBe('here'));
  page.unmount();
});
