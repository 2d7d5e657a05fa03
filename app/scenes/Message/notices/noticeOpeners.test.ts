import {open} from '@/app/router';
import type {NoticeFacts} from './notice';
import {commentNoticeOpener, likeNoticeOpener, reviewNoticeOpener, statusNoticeOpener} from './noticeOpeners';

jest.mock('@/app/router', () => ({open: jest.fn()}));

beforeEach(() => jest.clearAllMocks());

const opened = (target: (() => void) | undefined) => {
  target?.();
  return jest.mocked(open as (...args: unknown[]) => void).mock.calls;
};

const user = {userId: 'u', nickname: '小满', avatar: 'a.png'};
const author = {creator: {id: 'u', nickname: '小满', avatar: 'a.png'}, nickname: '小满', avatar: 'a.png'};
const article = ['FEED_DETAIL', expect.objectContaining({feedId: 'f', senderId: 'u', from: '14-0'})];

const sentence = (...links: {text: string; jumpType?: any; jumpId?: string}[]) => [
  {text: '小满', jumpType: 'user' as const, jumpId: 'u'},
  {text: '回复了你的评论，见'},
  ...links,
];

test.each<[string, NoticeFacts, unknown[][]]>([
  ['an article', {feedId: 'f', parentId: 'f', parentType: 'feed'}, [article]],
  ['an article, without `parentId`', {feedId: 'f'}, [article]],
  [
    'a comment on an article',
    {feedId: 'f', parentId: 'c', parentType: 'comment'},
    [article, ['COMMENT_DETAIL', {id: 'c', commentType: 'comment', parentInfo: {id: 'f', type: 'feed'}}]],
  ],
  [
    'a comment in a group',
    {groupId: 'g', parentId: 'c', parentType: 'comment'},
    [['COMMENT_DETAIL', {id: 'c', commentType: 'comment', parentInfo: {id: 'g', type: 'group'}}]],
  ],
  ['nothing for a timeline entry, which only its link opens', {parentId: 's', parentType: 'status'}, []],
])('the notice of a like opens %s', (_what, facts, calls) => {
  expect(opened(likeNoticeOpener({...user, ...facts}))).toEqual(calls);
});

test.each<[string, NoticeFacts, unknown[]]>([
  [
    'on an article',
    {id: 'c', parentType: 'feed', parentId: 'f'},
    ['COMMENT_DETAIL', {id: 'c', commentType: 'comment', notifyPayload: {}, parentInfo: {id: 'f', type: 'feed'}}],
  ],
  [
    'under a review',
    {
      id: 'c',
      parentType: 'review',
      parentId: 'r',
      notifyLink: sentence({text: '《外婆的秤》', jumpType: 'feed', jumpId: 'f'}),
    },
    ['COMMENT_DETAIL', {id: 'r', commentType: 'review', notifyPayload: {}, parentInfo: {id: 'f', type: 'feed'}}],
  ],
  [
    'under a comment of a daily report',
    {
      id: 'c',
      parentType: 'comment',
      parentId: 'p',
      notifyLink: sentence({text: '周一日报', jumpType: 'dailyReport', jumpId: 'd'}),
    },
    [
      'COMMENT_DETAIL',
      {
        id: 'p',
        commentType: 'comment',
        notifyPayload: {reportName: '周一日报', reportId: 'd', reportType: 'DAILY'},
        parentInfo: {id: 'd', type: 'dailyReport'},
      },
    ],
  ],
  [
    'under a comment of an unknown thread',
    {id: 'c', parentType: 'comment', parentId: 'p', notifyLink: sentence()},
    ['COMMENT_DETAIL', {id: 'p', commentType: 'comment', notifyPayload: {}, parentInfo: {id: 'p', type: 'comment'}}],
  ],
  [
    'in a group',
    {
      id: 'c',
      parentType: 'group',
      parentId: 'g',
      notifyLink: sentence({text: '海边来信', jumpType: 'group', jumpId: 'g'}),
    },
    [
      'COMMENT_DETAIL',
      {
        id: 'c',
        commentType: 'comment',
        notifyPayload: {groupName: '海边来信', title: '海边来信', groupId: 'g'},
        parentInfo: {id: 'g', type: 'group'},
      },
    ],
  ],
])('the notice of a comment %s opens the comment or what it replies to', (_where, facts, [key, props]) => {
  expect(opened(commentNoticeOpener({...user, ...facts}))).toEqual([[key, {...(props as object), ...author}]]);
});

test('the notice of a comment on a timeline entry opens the entry, that of a review opens the review', () => {
  opened(commentNoticeOpener({...user, id: 'c', parentType: 'status', parentId: 's'}));
  expect(opened(reviewNoticeOpener({...user, id: 'r', feedId: 'f'}))).toEqual([
    ['TIME_LINE_DETAIL', {statusId: 's'}],
    ['COMMENT_DETAIL', {id: 'r', commentType: 'review', parentInfo: {id: 'f', type: 'feed'}}],
  ]);
});

test.each<[NoticeFacts, string | undefined, object]>([
  [
    {type: 'comment', parentType: 'dailyReport', parentId: 'd'},
    'COMMENT_LIST',
    {title: '日报反馈', isGroupAdmin: false, parentInfo: {id: 'd', type: 'dailyReport'}},
  ],
  [
    {type: 'review', parentType: 'group', parentId: 'g', groupType: 'plate', groupName: '成长'},
    'COMMENT_LIST',
    {parentInfo: {type: 'group', id: 'g', subType: 'plate', name: '成长'}},
  ],
  [{type: 'comment', parentType: 'status', parentId: 'p', statusId: 's'}, 'TIME_LINE_DETAIL', {statusId: 's'}],
  [{type: 'comment', parentType: 'status', parentId: 'p', statusId: ''}, 'TIME_LINE_DETAIL', {statusId: 'p'}],
  [
    {type: 'review', id: 'r', parentType: 'feed', parentId: 'f'},
    'COMMENT_DETAIL',
    {id: 'r', commentType: 'review', parentInfo: {id: 'f', type: 'feed'}},
  ],
  [{type: 'atUser', parentType: 'feed', parentId: 'p', statusId: 's'}, 'TIME_LINE_DETAIL', {statusId: 's'}],
  [{type: 'like', parentType: 'status', parentId: 'p'}, 'TIME_LINE_DETAIL', {statusId: 'p'}],
  [{type: 'like', parentType: 'feed', parentId: 'p'}, undefined, {}],
])('a notice of %j opens %s', (facts, key, props) => {
  expect(opened(statusNoticeOpener({...user, ...facts}))).toEqual(key ? [[key, expect.objectContaining(props)]] : []);
});
