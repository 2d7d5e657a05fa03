import {UserInfo} from '@/packages/user/records/UserInfo';
import {feedDetailById, getUserFeedReviewDetail, reviewDetailById} from '../feed/selectors';
import {testState} from '../lists/testState';
import {Article} from '../records/feed/Article';
import {Feed} from '../records/feed/Feed';
import {LikeDetail} from '../records/feed/LikeDetail';
import {Review} from '../records/feed/Review';
import {memoizeFeedById} from './base';
import {
  memoizeCommentDetailInfoList,
  memoizeFeedDetailById,
  memoizeLikeInfoList,
  memoizeReviewDetailById,
} from './views';

const day = (at: number) => `2026-01-0${at}T08:00:00.000Z`;
const comment = (at: number, parent = 'r1') => ({id: `${parent}-c${at}`, parent, text: `${at}`, createdAt: day(at)});

/** An article by u1 with two reviews. The first has five comments, the second only a score. */
function article() {
  const store = testState();
  const {dispatch} = store;
  dispatch('ADD_USER_INFOS', {userList: [new UserInfo({id: 'u1', nickname: '小明'}), new UserInfo({id: 'u2'})]});
  dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: 'u2'});
  dispatch('ADD_FEED_DETAIL', {
    feedId: 'f1',
    feedDetail: {
      feed: new Feed({id: 'f1', creatorId: 'u1', pubTime: day(1)}),
      currArticle: new Article({id: 'a2', content: '正文', creatorId: 'u1', createdAt: day(2)}),
      likeUsers: ['u2'],
    },
  });
  dispatch('ADD_FEED_HIS_ARTICLES', {feedId: 'f1', articles: [new Article({id: 'a1', createdAt: day(1)}), {id: 'a2'}]});
  dispatch('ADD_FEED_REVIEWS', {
    feedId: 'f1',
    reviews: [
      {
        review: new Review({id: 'r1', creatorId: 'u2', articleId: 'b1', score: 4, commentCount: 5, pubTime: day(1)}),
        article: new Article({id: 'b1', content: '好'}),
      },
      {
        review: new Review({id: 'r2', articleId: 'b2', score: 5, pubTime: day(2)}),
        article: new Article({id: 'b2', content: ''}),
      },
    ],
  });
  dispatch('ADD_COMMENTS', {comments: [1, 2, 3, 4, 5].map(at => comment(at))});
  dispatch('SET_PARENT_CHILDS_PAIRS', {
    parentChildsPairs: [{key: 'r1', value: [1, 2, 3, 4, 5].map(at => `r1-c${at}`)}],
  });
  return {...store, memo: new Map<string, any>()};
}

test('an article has its versions and reviews', () => {
  const {state} = article();
  const detail = feedDetailById(state(), 'f1');
  expect(detail).toMatchObject({
    content: '正文',
    nickname: '小明',
    likeFlag: true,
    isCreator: false,
    totalScore: 9,
    actualReviewCount: 1,
    activeUserInfo: {id: 'u2'},
    currArticle: {isAuthor: true},
  });
  expect(detail.reviews.map(review => review.id)).toEqual(['r2', 'r1']);
  expect(detail.articles?.map(version => [version.article.id, version.isCurrVersion])).toEqual([
    ['a2', true],
    ['a1', false],
  ]);
  expect(feedDetailById(state(), 'nowhere')).toMatchObject({reviews: [], content: undefined});
  expect(feedDetailById(state(), 'nowhere')).not.toHaveProperty('articles');
  expect(getUserFeedReviewDetail(state(), 'f1', 'u2')).toEqual({
    reviewDraftContent: '好',
    reviewScore: 4,
    hasReview: true,
    atUsers: [],
  });
});

test.each([
  ['android', ['3', '4', '5']],
  ['web', ['1', '2', '3', '4', '5']],
])('a review on %s shows its newest comments, oldest first', (platform, texts) => {
  const {state, memo} = article();
  const detail = reviewDetailById(state(), 'r1', platform);
  expect(detail.comments.map(({text}) => text)).toEqual(texts);
  expect(detail.moreCommentFlag).toBe(true);
  const quiet = memoizeReviewDetailById(state(), memo, 'r1', platform);
  expect(quiet.comments.map(({text}) => text)).toEqual(texts);
  expect(quiet.comments[0]).not.toHaveProperty('likeCount');
});

test('the selectors for an article return the same object until something in it changes', () => {
  const {dispatch, state, memo} = article();
  const views = () => [memoizeFeedDetailById(state(), memo, 'f1'), feedDetailById(state(), 'f1')] as const;
  let last = views();
  const expectChange = (expected: boolean) => {
    const next = views();
    expect(next.map((view, at) => view !== last[at])).toEqual([expected, expected]);
    expect(views()[0]).toBe(next[0]);
    last = next;
  };

  dispatch('ADD_FEEDLIST_DATAS', {feeds: [new Feed({id: 'f2'})]});
  dispatch('ADD_USER_INFOS', {userList: [new UserInfo({id: 'u9'})]});
  dispatch('ADD_COMMENTS', {comments: [comment(1, 'f2')]});
  expectChange(false);

  const untouched = last[0].reviews[0];
  dispatch('UPDATE_USER_BASIC_INFO', {userInfo: {id: 'u2', nickname: '小红'}});
  expectChange(true);
  expect(last[0].reviews.map(({nickname}) => nickname)).toContain('小红');
  dispatch('POST_LIKE_SUCCESS', {parentId: 'r1', parentType: 'review', activeUser: 'u2', review: {likeCount: 1}});
  expectChange(true);
  expect(last[0].reviews[1]).toMatchObject({likeCount: 1, likeFlag: true});
  dispatch('ADD_COMMENTS', {comments: [{...comment(5), text: '改了'}]});
  expectChange(true);
  expect(last[0].reviews[1].comments[2].text).toBe('改了');
  expect(last[0].reviews[0].id).toBe(untouched.id);
});

test('two selectors with the same memo both notice a change of the same user', () => {
  const {dispatch, state, memo} = article();
  dispatch('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId: 'f1', likeDetails: [new LikeDetail({id: 'l1', senderId: 'u1'})]});
  const likes = memoizeLikeInfoList(state(), memo, 'f1');
  memoizeFeedDetailById(state(), memo, 'f1');
  dispatch('UPDATE_USER_BASIC_INFO', {userInfo: {id: 'u1', nickname: '大明'}});
  expect(memoizeFeedDetailById(state(), memo, 'f1').nickname).toBe('大明');
  expect(memoizeLikeInfoList(state(), memo, 'f1')[0].sender.nickname).toBe('大明');
  expect(likes[0].sender.nickname).toBe('小明');
});

test('comments are sorted newest first, and each has its three oldest replies', () => {
  const {dispatch, state, memo} = article();
  const replies = [1, 2, 3, 4].map(at => comment(at, 'r1-c1'));
  dispatch('ADD_COMMENTS', {comments: replies});
  dispatch('SET_PARENT_CHILDS_PAIRS', {parentChildsPairs: [{key: 'r1-c1', value: replies.map(({id}) => id)}]});
  const list = memoizeCommentDetailInfoList(state(), memo, 'r1', 'android');
  expect(list.map(({text}) => text)).toEqual(['5', '4', '3', '2', '1']);
  expect(list[4].comments.map(({text}) => text)).toEqual(['1', '2', '3']);
  dispatch('ADD_FEEDLIST_DATAS', {feeds: [new Feed({id: 'f2'})]});
  expect(memoizeCommentDetailInfoList(state(), memo, 'r1', 'android')).toBe(list);
});

test('a stored record is reported as changed until the memo has its current data, a missing one never', () => {
  const {state, memo} = article();
  expect(memoizeFeedById(state(), memo, 'f1').hasChanged).toBe(true);
  while (memoizeFeedById(state(), memo, 'f1').hasChanged) expect(memo.size).toBeLessThan(9);
  const {size} = memo;
  expect(memoizeFeedById(state(), memo, 'nowhere')).toEqual({hasChanged: false, result: new Feed()});
  expect(memo.size).toBe(size);
});
