import {act, renderHook} from '@testing-library/react-native';
import {Linking} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {usePlace} from './usePlace';

jest.mock('@/app/router', () => ({open: jest.fn(), useScene: () => ({isShowing: () => true})}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));

test.each([
  ['a browser, which has none,', undefined],
  ['a phone that refuses', async () => Promise.reject(new Error('refused'))],
])('the way to the settings leads nowhere on %s, and nothing else happens', async (_where, openSettings) => {
  Object.assign(Linking, {openSettings});
  const props = {getLocationInfo: async () => Promise.reject({code: 1})} as any;
  const {result} = renderHook(() => usePlace(props, {onFound: jest.fn(), showHotSchools: jest.fn()}));
  await act(async () => result.current.begin());
  await jest.mocked(showDialog).mock.lastCall?.[0]?.onConfirm?.();
  expect(result.current.button).toBe('重新定位');
});
