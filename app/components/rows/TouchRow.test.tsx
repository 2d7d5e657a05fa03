import {fireEvent, render, screen, userEvent} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import type {ReactTestInstance} from 'react-test-renderer';
import TitleWithStatusArticleCell from '@/app/cells/article/TitleWithStatusArticleCell';
import {AuthorView} from '@/app/cells/parts/AuthorView';
import {FeedAuthorInfo} from '@/app/scenes/Feed/detail/FeedAuthorInfo';
import {sendAnalysisEvent} from '@/app/services/analytics';
import {createAppStore} from '@/app/store/createAppStore';
import {FormTextInput} from '../form/FormTextInput';
import {PopupMenu} from '../menus/PopupMenu';
import {TouchButton} from '../TouchButton';
import {IconColumnItem} from './IconColumnItem';
import {SettingRowItem} from './SettingRowItem';
import {RowBody, TouchRow} from './TouchRow';

jest.mock('@/app/services/analytics', () => ({
  ...jest.requireActual('@/app/services/analytics'),
  sendAnalysisEvent: jest.fn(),
}));

const author = {id: 'u1', nickname: '林小满', type: 'student', school: '青川第一中学'};
const nothing = () => undefined;

const parentsOf = ({parent}: ReactTestInstance): ReactTestInstance[] => (parent ? [parent, ...parentsOf(parent)] : []);
const isElement = ({type, props}: ReactTestInstance) => typeof type === 'string' && props.accessible === true;

const rows: Record<string, {row: ReactElement; count: number}> = {
  'an article': {row: <TitleWithStatusArticleCell feed={{title: '雨后的操场'}} creator={author} />, count: 3},
  'an author': {row: <AuthorView creator={author} />, count: 2},
  'the author of a page': {row: <FeedAuthorInfo creator={author} />, count: 3},
  'a chosen value': {row: <FormTextInput text="高中" editable={false} dropMuneCallBack={nothing} />, count: 1},
  'a setting': {row: <SettingRowItem title="头像" isAvatar action={nothing} />, count: 1},
  'the own entry': {row: <IconColumnItem isAvatar nickname="林小满" action={nothing} />, count: 1},
  'a menu': {row: <PopupMenu isShow menus={[{icon: 1, text: '编辑'}]} onClose={nothing} />, count: 2},
};

test.each(Object.keys(rows))('a phone’s screen reader reaches all buttons of %s', name => {
  render(<Provider store={createAppStore() as any}>{rows[name].row}</Provider>);
  const buttons = screen.getAllByRole('button');
  expect(buttons).toHaveLength(rows[name].count);
  expect(buttons.filter(button => parentsOf(button).some(isElement))).toEqual([]);
});

test.each(['press', 'click', 'accessibilityTap'])('a row gets a %s on its body, but not on its buttons', event => {
  const [onRow, onButton] = [jest.fn(), jest.fn()];
  render(
    <TouchRow onPress={onRow}>
      <RowBody>
        <Text>雨后的操场</Text>
      </RowBody>
      <TouchButton onPress={onButton}>
        <Text>关注</Text>
      </TouchButton>
    </TouchRow>,
  );
  fireEvent(screen.getByRole('button', {name: '雨后的操场'}), event);
  fireEvent.press(screen.getByRole('button', {name: '关注'}));
  expect([onRow, onButton].map(({mock}) => mock.calls.length)).toEqual([1, 1]);
});

test('a long press opens the sheet of a row; with ignoresLongPress and no sheet it does nothing and is not reported', async () => {
  jest.useFakeTimers();
  const user = userEvent.setup();
  const [onPress, onLongPress] = [jest.fn(), jest.fn()];
  const row = (openSheet?: () => void) => (
    <TouchRow ignoresLongPress testID="row" analPayload={{event: '点击文章'}} onPress={onPress} onLongPress={openSheet}>
      <Text>雨后的操场</Text>
    </TouchRow>
  );
  const {rerender} = render(row());
  const counts = () => [onPress, onLongPress, jest.mocked(sendAnalysisEvent)].map(({mock}) => mock.calls.length);
  await user.longPress(screen.getByTestId('row'), {duration: 1000});
  expect(counts()).toEqual([0, 0, 0]);
  await user.press(screen.getByTestId('row'));
  expect(counts()).toEqual([1, 0, 1]);
  rerender(row(onLongPress));
  await user.longPress(screen.getByTestId('row'), {duration: 1000});
  expect(counts()).toEqual([1, 1, 2]);
  jest.useRealTimers();
});

test('a row without an action has no buttons', () => {
  render(<FeedAuthorInfo anonymousFlag creator={author} />);
  expect(screen.queryAllByRole('button')).toEqual([]);
  // browsers report everything inside a disabled element as disabled to screen readers
  expect(screen.root.findAll(({props}) => props.accessibilityState?.disabled || props.disabled)).toEqual([]);
});
