import {act, renderHook} from '@testing-library/react-native';
import {Linking} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {useDeviceLocation} from './useDeviceLocation';

jest.mock('@/app/router', () => ({open: jest.fn(), useScene: () => ({isShowing: () => true})}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));

test.each([
  ['browsers, which have no settings to open', undefined],
  ['phones that refuse to open them', async () => Promise.reject(new Error('refused'))],
])('a failure to open the system settings is ignored on %s', async (_where, openSettings) => {
  Object.assign(Linking, {openSettings});
  const props = {getLocationInfo: async () => Promise.reject({code: 1})} as any;
  const {result} = renderHook(() => useDeviceLocation(props, {onFound: jest.fn(), showHotSchools: jest.fn()}));
  await act(async () => result.current.begin());
  await jest.mocked(showDialog).mock.lastCall?.[0]?.onConfirm?.();
  expect(result.current.button).toBe('重新定位');
});
