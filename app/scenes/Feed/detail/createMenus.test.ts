import {createMenus} from './createMenus';

const article = {feedType: 'article', active: 1, category: 'originalFeed'};
const notice = {...article, category: 'noticeFeed'};
const known = {reviews: true, favourites: true};

test.each<[string, object, string[]]>([
  ['the author', {...article, isCreator: true}, ['编辑文章', '删除文章', '投稿管理']],
  ['the author of a private one', {...article, isCreator: true, privacy: true}, ['编辑文章', '删除文章', '公开发布']],
  ['a reader', article, ['收藏文章', '举报文章']],
  ['a reader who collected it', {...article, favFlag: true}, ['取消收藏', '举报文章']],
  ['a reviewer', {...article, haveWriteReviewPerm: true}, ['点评评星', '收藏文章', '举报文章']],
  ['the author of a one-line post', {...article, feedType: 'sentence', isCreator: true}, ['删除话题']],
  ['a reader of a notice', notice, []],
  ['the author of a notice', {...notice, isCreator: true}, ['编辑通知', '删除通知', '配置管理']],
  ['an administrator of a deleted notice', {...notice, isSysAdmin: true, active: 2}, ['彻底删除']],
])('the menu offers %s what he may do, and to share', (_who, feed, texts) => {
  const menus = createMenus(feed, known);
  expect(menus.map(({text}) => text)).toEqual([...texts, '分享文章']);
  expect(menus.map(({isLastIndex}) => Boolean(isLastIndex))).toEqual([...texts.map(() => false), true]);
});

test('a teacher can not share the private homework of a student', () => {
  const homework = {...article, privacy: true, haveWriteReviewPerm: true};
  expect(createMenus(homework, known).map(({text, isLastIndex}) => [text, isLastIndex])).toEqual([['点评评星', true]]);
});
