import {act, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {legacy_createStore as createStore} from 'redux';
import {Container, type ContainerSpec} from './Container';

const reducer = (state: any = {names: {a: '小满', b: '谷雨'}, other: 0}, action: any) => ({
  ...state,
  ...action.payload,
});
const spec: ContainerSpec<{userId: string}> = {
  props: (state: any, own) => ({name: state.names[own.userId], from: 'container'}),
  actions: {rename: (name: string) => ({type: 'SET', payload: {names: {a: name}}}), both: () => ({type: 'OWN'})},
  methods: (dispatch, own) => ({whoAmI: () => own().userId, go: () => dispatch({type: 'SET', payload: {other: 9}})}),
};

function setUp(props: object) {
  const store = createStore(reducer);
  const View = jest.fn(({name}: any) => <Text>{name}</Text>);
  const page = (more: object) => (
    <Provider store={store}>
      <Container spec={spec} component={View} {...props} {...more} />
    </Provider>
  );
  const {rerender} = render(page({}));
  return {store, View, last: () => View.mock.lastCall?.[0], update: (more: object) => rerender(page(more))};
}

test('the view re-renders only when one of its props has changed, and its functions stay the same', () => {
  const {store, View, last, update} = setUp({userId: 'a'});
  const {whoAmI, rename} = last();
  expect(screen.getByText('小满')).toBeTruthy();
  act(() => void store.dispatch({type: 'SET', payload: {other: 1}}));
  expect(View).toHaveBeenCalledTimes(1);
  act(() => rename('芒种'));
  expect(screen.getByText('芒种')).toBeTruthy();
  update({userId: 'b'});
  expect(last().whoAmI).toBe(whoAmI);
  expect(whoAmI()).toBe('b');
});

test('injected props win over computed ones, own actions over injected ones', () => {
  const dispatched: string[] = [];
  const {store, last} = setUp({
    userId: 'a',
    injectedProps: {from: (state: any) => `state ${state.other}`},
    injectedActions: {both: () => ({type: 'INJECTED'}), more: () => ({type: 'MORE'})},
  });
  store.replaceReducer((state: any, action: any) => {
    dispatched.push(action.type);
    return state;
  });
  expect(last().from).toBe('state 0');
  act(() => {
    last().both();
    last().more();
  });
  expect(dispatched.slice(1)).toEqual(['OWN', 'MORE']);
});
