import {fireEvent, render, screen} from '@testing-library/react-native';
import {DropMenu} from './DropMenu';

const choices = [{text: '全部'}, {text: '专栏'}];

test('a choice closes the menu and is reported, even if it was selected before; the backdrop only closes the menu', () => {
  const calls: string[] = [];
  render(
    <DropMenu
      choices={choices}
      selected="专栏"
      onSelect={({text}, index) => calls.push(`${text} ${index}`)}
      onClose={() => calls.push('closed')}
    />,
  );
  expect(screen.getByRole('button', {selected: true})).toHaveTextContent('专栏');
  fireEvent.press(screen.getByText('专栏'));
  fireEvent.press(screen.getByLabelText('关闭菜单'));
  expect(calls).toEqual(['closed', '专栏 1', 'closed']);
});
