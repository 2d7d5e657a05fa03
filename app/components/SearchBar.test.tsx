import {fireEvent, render, screen} from '@testing-library/react-native';
import {pop} from '@/app/router';
import {SearchBar} from './SearchBar';

jest.mock('@/app/router', () => ({pop: jest.fn(), setStatusBar: jest.fn()}));

test.each([
  [true, '搜索', 1, 0],
  [false, '取消', 0, 1],
])(
  'with showBackArrow %s the button is "%s": "搜索" searches, "取消" clears the text and closes the page',
  (arrow, text, found, left) => {
    jest.clearAllMocks();
    const [search, change] = [jest.fn(), jest.fn()];
    render(<SearchBar showBackArrow={arrow} onSearchBtnClicked={search} onTextChange={change} />);
    expect(screen.queryAllByLabelText('返回')).toHaveLength(found);
    fireEvent.press(screen.getByText(text));
    expect([search, change, pop].map(call => (call as jest.Mock).mock.calls.length)).toEqual([found, left, left]);
    fireEvent.press(screen.getByLabelText('开始搜索'));
    expect(search).toHaveBeenCalledTimes(found + 1);
  },
);
