import {act, render, screen, waitFor} from '@testing-library/react-native';
import {Linking} from 'react-native';
import {createBackend} from '@/backend/backend';
import {inProcessTransport} from '@/backend/inProcess';
import {feedId} from '@/backend/seeds/articles';
import {settle} from '@/backend/testBackend.fixture';
import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {AppWEXA} from './AppWEXA';
import {getRoutes, goBack} from './router';

jest.mock('@/packages/common/cloud/httpTransport', () => ({httpTransport: {}}));
jest.mock('@react-native-community/netinfo', () => require('@react-native-community/netinfo/jest/netinfo-mock'));

const routes = () => getRoutes().map(({routeName}) => routeName);
const letter = () => screen.queryByLabelText('打开');

test('a link that arrives while the app starts opens first; the letter to new users shows after going back', async () => {
  Object.assign(httpTransport, inProcessTransport(createBackend({quiet: true})));
  const listen = jest.spyOn(Linking, 'addEventListener');
  render(<AppWEXA />);
  expect(routes()).toEqual(['LAUNCH_VIEW']);
  const url = `appwexa://feed/${feedId('外婆的秤')}`;
  await act(async () => listen.mock.calls.forEach(([, follow]) => void follow({url})));
  expect(routes()).toEqual(['LAUNCH_VIEW']);
  await waitFor(() => expect(routes()).toEqual(['HOME_TABS', 'FEED_DETAIL']), {timeout: 20_000});
  await settle(500);
  expect(letter()).toBeNull();
  act(() => void goBack());
  await waitFor(() => expect(letter()).toBeTruthy());
});
