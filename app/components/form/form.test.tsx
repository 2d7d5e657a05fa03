import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {type ReactNode, useState} from 'react';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {FormTextInput} from './FormTextInput';
import {InputField, type InputFieldProps} from './InputField';
import {removeSpace} from './inputText';
import {useForm} from './useForm';

let store: any;

beforeEach(() => {
  store = createAppStore();
});

const show = (view: ReactNode) => render(<Provider store={store}>{view}</Provider>);
const fields = () => store.getState().form.person;

const send = jest.fn();

function Person({start = 'a'}: {start?: string}) {
  const [grade, setGrade] = useState('初中');
  const form = useForm('person', {initial: {city: '杭州'} as Record<string, string>, onSubmit: send});
  return (
    <>
      <InputField {...form.field('name', removeSpace)} defaultValue={start} placeholder="name" showClearImg />
      <FormTextInput
        {...form.field('grade')}
        text={grade}
        dropMuneCallBack={() => setGrade('高中')}
        placeholder="grade"
      />
      <Text onPress={form.submit}>{form.submitting ? 'busy' : 'send'}</Text>
    </>
  );
}

test('a form keeps its fields in the store until the screen is closed, and a re-render doesn’t change them', () => {
  const {rerender, unmount} = show(<Person />);
  expect(fields()).toEqual({city: '杭州', name: 'a', grade: '初中'});

  fireEvent.changeText(screen.getByPlaceholderText('name'), '春 天');
  expect(fields().name).toBe('春天');
  expect(screen.getByPlaceholderText('name').props.value).toBe('春 天');
  fireEvent.press(screen.getByPlaceholderText('grade'));
  expect(fields().grade).toBe('高中');

  const drawAgain = (start?: string) =>
    rerender(
      <Provider store={store}>
        <Person start={start} />
      </Provider>,
    );
  const before = store.getState().form;
  drawAgain();
  expect(store.getState().form).toBe(before);
  drawAgain('b');
  expect([fields().name, screen.getByPlaceholderText('name').props.value]).toEqual(['b', 'b']);

  fireEvent.press(screen.getByLabelText('清除'));
  expect(fields().name).toBe('');
  expect(screen.queryByLabelText('清除')).toBeNull();

  unmount();
  expect(store.getState().form).toEqual({});
});

test('a form is sent once, even if the user presses twice, and can be sent again after a failure', async () => {
  let fail = (_error: Error) => {};
  send.mockImplementation(() => new Promise((_resolve, reject) => (fail = reject)).catch(() => undefined));
  show(<Person />);
  fireEvent.press(screen.getByText('send'));
  fireEvent.press(screen.getByText('busy'));
  expect(send.mock.calls).toEqual([[{city: '杭州', name: 'a', grade: '初中'}]]);
  await act(async () => fail(new Error('no network')));
  fireEvent.press(screen.getByText('send'));
  expect(send).toHaveBeenCalledTimes(2);
});

test.each<[string, Partial<InputFieldProps>, string, string, string[]]>([
  ['removes what its type doesn’t allow', {inputType: 'inviteCode'}, 'ab-1', 'AB1', ['AB1']],
  ['with a limit also passes the shortened text to the form', {maxCodeNumber: 2}, 'abc', 'ab', ['abc', 'ab']],
  [
    'for tags shows only the text of its owner',
    {tagInput: true, defaultValue: '诗 歌'},
    '诗 歌 x',
    '诗 歌',
    ['诗 歌', '诗 歌 x'],
  ],
])('a field %s', (_name, props, typed, shown, told) => {
  const onChange = jest.fn();
  const editCallback = jest.fn();
  show(<InputField placeholder="field" input={{onChange}} editCallback={editCallback} {...props} />);
  fireEvent.changeText(screen.getByPlaceholderText('field'), typed);
  expect(onChange.mock.calls.flat()).toEqual(told);
  expect(editCallback).toHaveBeenCalledTimes(1);
  expect(screen.getByPlaceholderText('field').props.value).toBe(shown);
});

test('on iOS a word can be composed beyond the limit, and the text is shortened afterwards', () => {
  const onChange = jest.fn();
  show(<InputField placeholder="field" input={{onChange}} maxLength={4} />);
  const field = screen.getByPlaceholderText('field');
  const type = (text: string) => {
    expect(text.length).toBeLessThanOrEqual(field.props.maxLength);
    fireEvent.changeText(field, text);
    return [field.props.value, onChange.mock.lastCall[0]];
  };
  expect(type('春天的xue')).toEqual(['春天的xue', '春天的x']);
  expect(type('春天的雪')).toEqual(['春天的雪', '春天的雪']);
  expect(type('春天的雪花')).toEqual(['春天的雪', '春天的雪']);
  expect(type('春xia天的雪')).toEqual(['春xia天的雪', '春天的雪']);
  expect(type('春夏天的雪')).toEqual(['春天的雪', '春天的雪']);
  type('春天的雪hua');
  fireEvent(field, 'blur');
  expect(field.props.value).toBe('春天的雪');
});

test('a pasted mobile number keeps all digits in any format; surplus digits are cut', () => {
  const onChange = jest.fn();
  show(<InputField placeholder="field" input={{onChange}} inputType="phone" keyboardType="numeric" maxLength={11} />);
  const field = screen.getByPlaceholderText('field');
  // a real field cuts a pasted text to `maxLength` before it reports the change
  const put = (text: string) => {
    fireEvent.changeText(field, text.slice(0, field.props.maxLength));
    return [field.props.value, onChange.mock.lastCall[0]];
  };
  expect(put('+86 138 0013 8000')).toEqual(['13800138000', '13800138000']);
  expect(put('138001380005')).toEqual(['13800138000', '13800138000']);
});

test('a password field has a button that shows and hides the password', () => {
  show(<InputField placeholder="password" inputType="password" />);
  const hidden = () => screen.getByPlaceholderText('password').props.secureTextEntry;
  expect(hidden()).toBe(true);
  fireEvent.press(screen.getByLabelText('显示密码'));
  expect(hidden()).toBe(false);
  fireEvent.press(screen.getByLabelText('隐藏密码'));
  expect(hidden()).toBe(true);
});

test('a form opened above another one of the same name has its own fields and leaves the other’s unchanged', () => {
  show(<Person start="下面" />);
  const {unmount} = show(<Person start="上面" />);
  fireEvent.changeText(screen.getByPlaceholderText('name'), '上面的话');
  unmount();
  expect(fields()).toEqual({city: '杭州', name: '下面', grade: '初中'});
});
