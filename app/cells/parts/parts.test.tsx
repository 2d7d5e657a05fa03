import {render, screen} from '@testing-library/react-native';
import {AuthorView} from './AuthorView';
import {FeedTagView, type FeedTagViewProps} from './FeedTagView';

test.each<[FeedTagViewProps, string[]]>([
  [{feed: {category: 'reprintFeed'}}, ['转载']],
  [{feed: {category: 'originalFeed'}}, []],
  [{feed: {category: 'noticeFeed'}, specialTagTypes: ['top', 'essence'], isSingle: false}, ['置顶', '精', '通知']],
  [{feed: {category: 'noticeFeed'}, specialTagTypes: ['top', 'essence']}, ['置顶']],
  [{feed: {category: 'noticeFeed'}, hideFeedTypeTag: true}, []],
  [{specialTagTypes: ['unknown', 'essence'], isSingle: false}, ['精']],
  [{specialTagTypes: ['unknown', 'essence']}, []],
])('an article with %j has the badges %j', (props, names) => {
  render(<FeedTagView {...props} />);
  expect(screen.queryAllByText(/./).map(({props: {children}}) => children)).toEqual(names);
});

const pupil = {
  id: 'u1',
  avatar: 'https://example.org/a.png',
  nickname: '林小满',
  type: 'student',
  school: '青川第一中学',
};
const noon = new Date().setHours(12, 0, 0, 0);

test.each<[string, object, string[]]>([
  ['with school and time', {creator: pupil, pubTime: noon}, ['林小满', '青川第一中学 ', '今天 12:00']],
  ['who is a parent', {creator: {...pupil, type: 'parent'}, pubTime: noon}, ['林小满', '今天 12:00']],
  ['on one line, without a valid time', {creator: pupil, hideCampus: true, pubTime: 'never'}, ['林小满']],
  ['who is anonymous', {creator: pupil, anonymousFlag: true}, ['匿名用户']],
  ['without a name', {}, ['不写名字你要上天吗']],
  ['with a score', {creator: pupil, authorType: 'score', score: 5, pubTime: noon}, ['林小满', '青川第一中学 ', '5  ']],
  ['without a score yet', {creator: pupil, authorType: 'score', score: 0}, ['林小满', '青川第一中学 ']],
])('AuthorView shows an author %s', (_name, props, texts) => {
  const {toJSON} = render(<AuthorView {...props} />);
  expect(textsOf(toJSON())).toEqual(texts);
  expect(JSON.stringify(toJSON()).includes('example.org')).toBe(texts[0] === '林小满');
});

/** The texts of a rendered tree; nested ones are joined. */
function textsOf(node: any): string[] {
  if (!node) return [];
  if (node.type !== 'Text') return (node.children ?? []).flatMap(textsOf);
  const read = (part: any): string => (typeof part === 'string' ? part : (part.children ?? []).map(read).join(''));
  return [read(node)].filter(Boolean);
}
