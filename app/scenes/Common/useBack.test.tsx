import {act, render, renderHook, screen} from '@testing-library/react-native';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {loadGuidance, OverlayHost} from '@/app/components/overlays/OverlayHost';
import {pop} from '@/app/router';
import {loadOnce} from '@/packages/common/useLazyModule';
import {useBack} from './useBack';

jest.mock('@/app/router', () => ({...jest.requireActual('@/app/router'), pop: jest.fn(() => true)}));

const mockBack: (() => boolean)[] = [];
jest.mock('@/app/platform/backButton', () => ({
  onBackButton: (handle: () => boolean) => {
    mockBack.push(handle);
    return () => mockBack.splice(mockBack.indexOf(handle), 1);
  },
}));
const pressBack = () => act(() => void mockBack.findLast(handle => handle()));

test('the back button first closes a card that opened before the page, then the page', async () => {
  await loadOnce(loadGuidance);
  render(<OverlayHost />);
  act(() => showGuidance({guidanceText: '交完作业啦', staysOnPageChange: true}));
  screen.getByText('交完作业啦');
  renderHook(() => useBack(undefined, () => true));
  pressBack();
  expect(pop).not.toHaveBeenCalled();
  pressBack();
  expect(pop).toHaveBeenCalledTimes(1);
  act(hideGuide);
});
