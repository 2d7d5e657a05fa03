import {Map as ImmutableMap} from 'immutable';
import {lookupSelector, memoized} from './memoized';

type State = any;

const builds: string[] = [];
const titleOf = lookupSelector((state: State, id: string) => state.feed.get(id));
const row = memoized((state: State, id: string) => {
  builds.push(id);
  return {id, title: titleOf(state, id), viewer: {id: state.user}};
});
const list = memoized((state: State, filter: {words: string[]; isOpen?: boolean}) =>
  [...state.feed.keys()].filter(id => filter.words.includes(id[0])).map(id => row(state, id)),
);

const feeds = (count: number) =>
  ImmutableMap(Array.from({length: count}, (_, n) => [`${'ab'[n % 2]}${n}`, `title ${n}`]));
const first: State = {feed: feeds(6), user: 'u1', other: 0};

beforeEach(() => {
  builds.length = 0;
});

test('a result stays the same object until its content changes; a row also when others are added before it', () => {
  const rows = list(first, {words: ['a']});
  expect(list({...first, other: 1}, {words: ['a'], isOpen: undefined})).toBe(rows);
  const elsewhere = {...first, feed: first.feed.set('b1', 'new')};
  builds.length = 0;
  expect(list(elsewhere, {words: ['a']})).toBe(rows);
  expect(builds).toEqual([]);

  const after = list({...first, feed: ImmutableMap([['a9', 'newest']]).merge(first.feed)}, {words: ['a']});
  expect(after.map(({id}) => id)).toEqual(['a9', 'a0', 'a2', 'a4']);
  expect(after.slice(1)).toEqual(rows);
  expect(after.slice(1).every((each, at) => each === rows[at])).toBe(true);
});

test('a change of anything that the selector reads gives a new result', () => {
  const [a0] = list(first, {words: ['a']});
  const renamed = {...first, feed: first.feed.set('a0', 'renamed')};
  expect(list(renamed, {words: ['a']})[0]).toMatchObject({title: 'renamed'});
  expect(list(renamed, {words: ['a']})[0].viewer).toBe(a0.viewer);
  expect(list({...renamed, user: 'u2'}, {words: ['a']})[0].viewer).toEqual({id: 'u2'});
});

test('results stay the same for two filters of one list, and for thousands of rows', () => {
  const many: State = {feed: feeds(3000), user: 'u1'};
  const ids: string[] = [...many.feed.keys()];
  const look = (state: State) => [
    list(state, {words: ['a']}),
    list(state, {words: ['b']}),
    ...ids.map(id => row(state, id)),
  ];
  const shown = look(many);
  for (let round = 1; round < 30; round += 1) {
    expect(look({...many, round}).every((each, at) => each === shown[at])).toBe(true);
  }
});

test('several stores get their own results', () => {
  const other: State = {feed: ImmutableMap({a0: 'other'}), user: 'u2'};
  for (const state of [first, other, first, other]) {
    expect(list(state, {words: ['a']})[0]).toEqual({id: 'a0', title: state.feed.get('a0'), viewer: {id: state.user}});
  }
});

test('unused results are dropped', () => {
  row(first, 'a0');
  for (let round = 0; round < 50; round += 1) {
    for (let n = 0; n < 200; n += 1) row({...first, round}, `gone ${round} ${n}`);
  }
  builds.length = 0;
  row(first, 'a0');
  expect(builds).toEqual(['a0']);
});

test('a selector that threw runs again', () => {
  let fails = true;
  const shaky = memoized((state: State) => {
    if (fails) throw new Error(state.user);
    return [state.user];
  });
  expect(() => shaky(first)).toThrow('u1');
  fails = false;
  expect(shaky(first)).toEqual(['u1']);
});
