import {fireEvent, render, screen} from '@testing-library/react-native';
import {blockPresses} from '@/app/router/PressGuard';
import {ActivityIntroduction} from './ActivityIntroduction';

jest.mock('@/app/router/PressGuard', () => ({blockPresses: jest.fn()}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));
jest.mock('@/app/components/RichTextView', () => {
  const {Text} = jest.requireActual('react-native');
  return {RichTextView: () => <Text>text</Text>};
});

test('presses are ignored for a moment when the text gets its first height, but not when its pictures load', () => {
  render(<ActivityIntroduction introHtml="<p>字</p>" isDeleted={false} isLoading={false} />);
  const layOut = (height: number) => fireEvent(screen.getByText('text'), 'layout', {nativeEvent: {layout: {height}}});
  layOut(56.2);
  expect(blockPresses).not.toHaveBeenCalled();
  layOut(300);
  layOut(500);
  expect(blockPresses).toHaveBeenCalledTimes(1);
});
