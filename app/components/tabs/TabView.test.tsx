import {fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {TabView} from './TabView';

const draws: string[] = [];

function Page({tabLabel, text}: {tabLabel: string; text: string}) {
  draws.push(tabLabel);
  return <Text>{`${tabLabel} ${text}`}</Text>;
}

const clicks = jest.fn();
const view = (text: string, props: object = {}, labels = ['one', 'two', 'three']) => (
  <TabView onTabClicked={clicks} {...props}>
    {labels.map(label => (
      <Page key={label} tabLabel={label} text={text} />
    ))}
  </TabView>
);
const hidden = {includeHiddenElements: true};

beforeEach(() => {
  draws.length = 0;
  clicks.mockClear();
});

test('a page is rendered when it is first shown, stays mounted, and re-renders only while it is visible', () => {
  const {rerender} = render(view('old', {defaultPage: 2}));
  expect(draws).toEqual(['three']);

  fireEvent.press(screen.getByText('three'));
  expect(clicks).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('one'));
  expect(clicks).toHaveBeenCalledWith(expect.objectContaining({text: 'one'}), 0);

  draws.length = 0;
  rerender(view('new', {defaultPage: 2}));
  expect(draws).toEqual(['one']);
  expect(screen.getByText('three old', hidden)).toBeTruthy();
  expect(screen.queryByText('three old')).toBeNull();

  fireEvent.press(screen.getByText('three'));
  expect(screen.getByText('three new')).toBeTruthy();
});

test('the owner can select the page, but only with the tabType "person"', () => {
  const owned = {tabType: 'person', renderTabBar: false};
  const {rerender} = render(view('', {...owned, activeTab: 0}));
  rerender(view('', {...owned, activeTab: 1}));
  expect(screen.getByText(/two/)).toBeTruthy();
  expect(clicks).toHaveBeenCalledTimes(1);

  rerender(view('', {...owned, tabType: undefined, activeTab: 2}));
  expect(screen.getByText(/two/)).toBeTruthy();
});

test.each(['currentPage', 'currentTab'])('onTabClicked receives the tab that the owner passes as %s', name => {
  const owned = {tabType: 'person', renderTabBar: false};
  const {rerender} = render(view('', {...owned, activeTab: 0, [name]: {}}));
  rerender(view('', {...owned, activeTab: 1, [name]: {}}));
  rerender(view('', {...owned, activeTab: 2, [name]: {text: 'three', fetchType: 'NEW'}}));
  expect(clicks.mock.calls).toEqual([
    [expect.objectContaining({text: 'two'}), 1],
    [{text: 'three', fetchType: 'NEW'}, 2],
  ]);
});

test('if the selected tab disappears, the last one shows; when it returns, it is selected again', () => {
  const {rerender} = render(view('page', {defaultPage: 2}));
  rerender(view('page', {defaultPage: 2}, ['one', 'two']));
  expect(screen.getByText('two page')).toBeTruthy();
  rerender(view('page', {defaultPage: 2}));
  expect(screen.getByText('three page')).toBeTruthy();
});
