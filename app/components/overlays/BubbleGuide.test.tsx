import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {BubbleGuide, type BubbleGuideHandle} from './BubbleGuide';

const mockTexts = new Map<string, string>();
let mockIsFull = false;
jest.mock('@/app/platform/keyValueStore', () => ({
  keyValueStore: {
    get: async (key: string) => mockTexts.get(key),
    update: async (key: string, change: (text?: string) => string) => {
      if (mockIsFull) throw new Error('full');
      mockTexts.set(key, change(mockTexts.get(key)));
    },
  },
}));

const stored = () => mockTexts.get('BubbleShowedKeys');

function mount(guideKey?: string) {
  const ref = createRef<BubbleGuideHandle>();
  render(<BubbleGuide ref={ref} guideKey={guideKey} content={`提示${guideKey}`} />);
  return ref.current as BubbleGuideHandle;
}

const show = async (bubble: BubbleGuideHandle) => {
  await act(() => bubble.showGuide());
  return bubble.isGuideShowed;
};

beforeEach(() => {
  jest.useFakeTimers();
  mockTexts.clear();
  mockIsFull = false;
});

test('a hidden bubble never shows again, even if others are hidden at the same time', async () => {
  const [first, second] = [mount('a'), mount('b')];
  expect([await show(first), await show(second)]).toEqual([true, true]);
  await act(async () => second.hideGuide());
  await act(async () => {
    first.hideGuide();
    first.hideGuide();
  });
  expect(stored()).toBe('["b","a"]');
  expect(await show(first)).toBe(false);
  expect(await show(mount('a'))).toBe(false);
});

test('a press hides the bubble; if this could not be stored, the bubble shows again', async () => {
  const bubble = mount('a');
  await show(bubble);
  mockIsFull = true;
  await act(async () => fireEvent.press(screen.getByText('提示a')));
  expect(bubble.isGuideShowed).toBe(false);
  expect(await show(bubble)).toBe(true);
});

test('a bubble that is hidden while showGuide still reads the storage stays hidden; without a key no bubble shows', async () => {
  const bubble = mount('a');
  await act(async () => {
    const showing = bubble.showGuide();
    bubble.hideGuide();
    await showing;
  });
  expect(bubble.isGuideShowed).toBe(false);
  expect(await show(mount())).toBe(false);
});
