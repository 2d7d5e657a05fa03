import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {type ComponentProps, createRef, useState} from 'react';
import {View} from 'react-native';
import {OverlayHost} from '@/app/components/overlays/OverlayHost';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {DropdownMenu} from './DropdownMenu';
import {dropdownPosition} from './dropdownPosition';
import type {DropdownMenuHandle} from './dropdownTypes';
import {LibrarySearchInput} from './LibrarySearchInput';

const button = {w: 60, h: 20};

test.each([
  ['below', {...button, x: 10, y: 50}, 200, {top: 70, left: 10, height: 200}],
  ['above', {...button, x: 10, y: PAGE_HEIGHT - 60}, 200, {top: PAGE_HEIGHT - 260, left: 10, height: 200}],
  [
    'never above the page',
    {...button, x: 10, y: PAGE_HEIGHT - 60},
    PAGE_HEIGHT,
    {top: 0, left: 10, height: PAGE_HEIGHT},
  ],
  ['below if it has no height', {...button, x: 10, y: PAGE_HEIGHT - 60}, undefined, {top: PAGE_HEIGHT - 40, left: 10}],
  ['on the right', {...button, x: PAGE_WIDTH - 70, y: 50}, 200, {top: 70, right: 10, width: 90, height: 200}],
])('the position of a dropdown list: %s', (_, frame, height, position) => {
  expect(dropdownPosition(frame, height, 90)).toEqual(position);
});

type Props = ComponentProps<typeof DropdownMenu<string>>;

function show(given: Props) {
  const draw = (props: Props) => (
    <View>
      <DropdownMenu<string> {...props} />
      <OverlayHost />
    </View>
  );
  const {rerender} = render(draw(given));
  const press = (text: string) => fireEvent.press(screen.getAllByText(text).at(-1)!);
  return {press, change: (props: Props) => rerender(draw(props))};
}

jest.spyOn(View.prototype as any, 'measureInWindow').mockImplementation((tell: any) => tell(10, 50, 60, 20));

test('a menu shows the choice unless `onSelect` returns false, and follows a new `index`', () => {
  const onSelect = jest.fn((value: string) => value !== '丙');
  const ref = createRef<DropdownMenuHandle<string>>();
  const options = ['甲', '乙', '丙'];
  const {press, change} = show({ref, options, onSelect});
  press('甲');
  press('乙');
  expect(screen.queryByText('丙')).toBeNull();
  press('乙');
  press('丙');
  expect(onSelect.mock.calls).toEqual([['乙'], ['丙']]);
  expect([screen.queryByText('丙'), screen.queryByText('乙')]).toEqual([null, expect.anything()]);
  change({ref, options, onSelect, index: 2});
  expect(screen.getByText('丙')).toBeTruthy();
  act(() => ref.current!.onItemPress('甲', 0));
  expect(screen.getByText('甲')).toBeTruthy();
});

/** Choosing an option adds another one above. */
function Sorted() {
  const [options, setOptions] = useState(['甲', '乙', '丙']);
  const [chosen, choose] = useState('丙');
  const onSelect = (value: string) => {
    choose(value);
    setOptions(['新', '甲', '乙', '丙']);
  };
  return <DropdownMenu<string> options={options} index={options.indexOf(chosen)} onSelect={onSelect} />;
}

test('a menu shows the chosen option even if the options change and `index` stays the same', () => {
  render(
    <View>
      <Sorted />
      <OverlayHost />
    </View>,
  );
  fireEvent.press(screen.getByText('丙'));
  fireEvent.press(screen.getByText('乙'));
  expect(screen.getByText('乙')).toBeTruthy();
});

test('callbacks can keep a menu closed or open', () => {
  const onDropdownWillShow = jest.fn(() => false);
  const {press, change} = show({options: ['甲', '乙'], onDropdownWillShow});
  press('甲');
  expect(screen.queryByText('乙')).toBeNull();
  let mayHide = false;
  change({options: ['甲', '乙'], onDropdownWillHide: () => mayHide});
  press('甲');
  fireEvent.press(screen.getByLabelText('关闭菜单'));
  expect(screen.getByText('乙')).toBeTruthy();
  mayHide = true;
  fireEvent.press(screen.getByLabelText('关闭菜单'));
  expect(screen.queryByText('乙')).toBeNull();
});

test('the search field reports typed, submitted and cleared text', () => {
  const [change, submit] = [jest.fn(), jest.fn()];
  render(<LibrarySearchInput placeholder="标题" onChangeText={change} onSubmitEditing={submit} />);
  const field = screen.getByPlaceholderText('标题');
  fireEvent.press(screen.getByLabelText('开始搜索'));
  expect(submit).not.toHaveBeenCalled();
  fireEvent(field, 'focus');
  fireEvent.press(screen.getByLabelText('开始搜索'));
  fireEvent.changeText(field, 'a.b');
  fireEvent(field, 'submitEditing');
  fireEvent.press(screen.getByLabelText('清空'));
  expect(submit.mock.calls).toEqual([
    ['', true],
    ['a.b', false],
  ]);
  expect(change.mock.calls).toEqual([['a.b'], ['', true]]);
  expect(screen.queryByLabelText('清空')).toBeNull();
});
