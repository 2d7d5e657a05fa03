import {fireEvent, render, screen} from '@testing-library/react-native';
import {ActivityIndicator, StyleSheet, Text} from 'react-native';
import {PullRefresh} from './PullRefresh.web';

const list = () => StyleSheet.flatten(screen.getByText('甲').parent!.parent!.props.style);

test('in browsers, a list moves down for the spinner only if the user has pulled it', () => {
  const pull = (refreshing: boolean) => (
    <PullRefresh color="#000" refreshing={refreshing} testID="pull">
      <Text>甲</Text>
    </PullRefresh>
  );
  render(pull(true));
  expect(screen.UNSAFE_getByType(ActivityIndicator)).toBeTruthy();
  expect(list().transform).toBeUndefined();
  screen.rerender(pull(false));

  const [frame] = screen.UNSAFE_root.children as any[];
  const event = (clientY: number) => ({touches: [{clientY}], currentTarget: {}});
  fireEvent(frame, 'touchStart', event(0));
  fireEvent(frame, 'touchMove', event(200));
  fireEvent(frame, 'touchEnd', event(200));
  screen.rerender(pull(true));
  expect(list().transform).toEqual([{translateY: 50}]);
});
