import {fireEvent, render, screen} from '@testing-library/react-native';
import {showToast} from '@/app/components/overlays/Toast';
import SearchModalView from './SearchModalScene';

jest.mock('@/app/components/overlays/Toast');

test('a search for nothing but spaces asks for a text', () => {
  render(<SearchModalView />);
  const field = screen.getByPlaceholderText('咦？你是要找啥来着');
  fireEvent.changeText(field, ' \u3000');
  fireEvent(field, 'submitEditing');
  expect(showToast).toHaveBeenCalledWith({text: '请输入内容'});
  expect(screen.getByText('在上方输入关键词开始搜索')).toBeTruthy();
});
