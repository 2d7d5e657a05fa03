import {testState} from '../lists/testState';
import {Article} from '../records/feed/Article';
import {Feed} from '../records/feed/Feed';
import {LikeDetail} from '../records/feed/LikeDetail';
import {Review} from '../records/feed/Review';
import {Status, StatusMetadata} from '../records/feed/Status';
import {articleById, feedById, likeInfosByFeedId, reviewById, statusMetadataById} from './selectors';

const storeWithFeed = (fields = {}) => {
  const store = testState('u1');
  store.dispatch('ADD_FEED_INFOS', {feedList: [new Feed({id: 'f1', title: '远方', ...fields})]});
  return {...store, feed: () => feedById(store.state(), 'f1').toJS()};
};

test('a feed from a list keeps its reviews and contributions, and an equal response changes nothing', () => {
  const {dispatch, feed, state} = storeWithFeed();
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: [{review: new Review({id: 'r1'})}]});
  dispatch('ADD_FEED_CONTRIBUTE_GROUPS', {feedId: 'f1', contributeRecords: [{groupId: 'g1'}]});
  const datas = [{feed: new Feed({id: 'f1', title: '近处', tags: ['诗'], likeCount: 2})}];
  dispatch('ADD_STATUSLIST_DATAS', {datas});
  expect(feed()).toMatchObject({title: '近处', likeCount: 2, reviews: ['r1'], contributeRecords: [{groupId: 'g1'}]});
  const before = state().feed;
  dispatch('ADD_STATUSLIST_DATAS', {datas: [{feed: new Feed({id: 'f1', title: '近处', tags: ['诗'], likeCount: 2})}]});
  expect(state().feed).toBe(before);
});

test('the details of a feed keep its reviews and comprehensive score, and update the users who like it or have it as a favourite', () => {
  const {dispatch, feed} = storeWithFeed({comprehensiveScore: 7, likeUsers: ['u1'], favUsers: ['u1']});
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: [{review: new Review({id: 'r1'})}]});
  dispatch('ADD_FEED_DETAIL', {
    feedId: 'f1',
    feedDetail: {feed: Feed.parseFeedPureObj({objectId: 'f1', title: '新题'}), currArticle: new Article({id: 'a1'})},
  });
  expect(feed()).toMatchObject({title: '新题', likeUsers: ['u1'], articleId: 'a1'});
  dispatch('ADD_FEED_DETAIL', {
    feedId: 'f1',
    feedDetail: {feed: new Feed({id: 'f1', comprehensiveScore: 1}), likeUsers: ['u2'], favUsers: ['u3']},
  });
  expect(feed()).toMatchObject({comprehensiveScore: 7, reviews: ['r1'], likeUsers: ['u2'], favUsers: ['u3']});
});

test('a list of all reviews replaces the stored ones, and a single review is added to them', () => {
  const {dispatch, feed} = storeWithFeed();
  const reviews = (...ids: string[]) => ids.map(id => ({review: new Review({id})}));
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: reviews('r1', 'r2')});
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: reviews('r3', 'r2')});
  expect(feed().reviews).toEqual(['r2', 'r3']);
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: reviews('r4'), isSingle: true});
  expect(feed().reviews).toEqual(['r2', 'r3', 'r4']);
});

test('a comment is counted in the feed or review that it belongs to', () => {
  const {dispatch, feed, state} = storeWithFeed();
  dispatch('ADD_FEED_REVIEWS', {feedId: 'f1', reviews: [{review: new Review({id: 'r1', parent: 'f1'})}]});
  const onFeed = {id: 'f1', type: 'feed'};
  const onReview = {id: 'r1', type: 'review', parentInfo: onFeed};
  const onComment = {id: 'c1', type: 'comment', parentInfo: onFeed};
  const inGroup = {id: 'c2', type: 'comment', parentInfo: {id: 'g1', type: 'group'}};
  const underReview = {id: 'c3', type: 'comment', parentInfo: {id: 'r1', type: 'review'}};
  for (const parentInfo of [onFeed, onReview, onComment, onComment, inGroup, underReview]) {
    dispatch('POST_COMMENT_SUCCESS', {parentInfo, comment: {id: 'c'}});
  }
  expect(feed()).toMatchObject({commentCount: 3, directCommentCount: 1, totalCommentCount: 5});
  expect(reviewById(state(), 'r1').commentCount).toBe(2);
  expect([...state().feed.feedById.keys()]).toEqual(['f1']);
  dispatch('DELETE_COMMENT_SUCCESS', {parentInfo: onFeed, commentId: 'c1', subCommentCount: 2});
  expect(feed()).toMatchObject({commentCount: 0, directCommentCount: 0, totalCommentCount: 2});

  dispatch('DELETE_REVIEW_SUCCESS', {reviewId: 'r1', userId: 'u1', score: 0});
  expect(feed()).toMatchObject({reviews: [], commentCount: 0, totalCommentCount: 0});
  expect(reviewById(state(), 'r1').id).toBeUndefined();
});

test('likes and gifts are stored once, and the number of favourites stays at least 0', () => {
  const {dispatch, feed, state} = storeWithFeed();
  const like = {parentId: 'f1', parentType: 'feed', activeUser: 'u1', feed: {likeCount: 5}};
  dispatch('POST_LIKE_SUCCESS', like);
  dispatch('POST_LIKE_SUCCESS', like);
  expect(feed()).toMatchObject({likeCount: 5, likeUsers: ['u1']});
  dispatch('POST_UNLIKE_SUCCESS', {...like, feed: {likeCount: 4}});
  expect(feed()).toMatchObject({likeCount: 4, likeUsers: []});
  dispatch('DELETE_FEED_FAV', {userId: 'u1', feedId: 'f1'});
  expect(feed().favCount).toBe(0);

  const gift = (id: string) => new LikeDetail({id, senderId: 'u2', likeDegree: 3});
  dispatch('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId: 'f1', likeDetails: [gift('l1')], userId: 'u2', userCount: 1});
  dispatch('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId: 'f1', likeDetails: [gift('l1'), gift('l2')], userCount: 0});
  const ids = () =>
    likeInfosByFeedId(state(), 'f1')
      .likeList?.map(each => each.id)
      .toArray();
  expect(ids()).toEqual(['l1', 'l2']);
  expect(likeInfosByFeedId(state(), 'f1').userCount).toBe(1);
  dispatch('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId: 'f1', likeDetails: [gift('l3')], pagingMode: 'pageLoad'});
  expect(ids()).toEqual(['l3']);
});

test('recommending, rejecting or marking a contribution changes its metadata', () => {
  const {dispatch, state} = storeWithFeed();
  dispatch('ADD_STATUSLIST_DATAS', {
    datas: [
      {
        status: new Status({id: 's1', metadataId: 'm1'}),
        statusMetadata: new StatusMetadata({id: 'm1', statusType: 'postIntoGroup', applyStatus: 'approving'}),
      },
    ],
  });
  const metadata = () => statusMetadataById(state(), 'm1').toObject();
  dispatch('UPDATE_SOCIAL_STATUS_METADATA_TYPE', {metadataId: 'm1', type: 'recommend', recommendMsg: '好文'});
  expect(metadata()).toMatchObject({statusType: 'postIntoGroup,postIntoGroupRecomendation', recommendMsg: '好文'});
  dispatch('UPDATE_SOCIAL_STATUS_METADATA_TYPE', {metadataId: 'm1', type: 'unRecommend'});
  expect(metadata()).toMatchObject({statusType: 'postIntoGroup', recommendMsg: ''});
  dispatch('APPROVE_APPLY', {statusId: 's1', operType: 'REJECT'});
  dispatch('UPDATE_SOCIAL_STATUS_METADATA', {statusId: 's1', props: {markup: 2}});
  expect(metadata()).toMatchObject({applyStatus: 'rejected', markup: 2});
});

test('a published version is no draft any more, and `ctrbTags` can be cleared', () => {
  const {dispatch, feed, state} = storeWithFeed({
    draftArticleId: 'a1',
    articleId: 'a0',
    tags: ['诗'],
    ctrbTags: ['plate_1_1_x'],
  });
  dispatch('UPDATE_FEED_SUCCESS', {
    feed: new Feed({id: 'f1', feedType: 'article', articleId: 'a2', tags: ['诗'], ctrbTags: ['plate_1_1_x']}),
    article: new Article({id: 'a2', content: '新的'}),
  });
  expect(feed().draftArticleId).toBeUndefined();
  expect(articleById(state(), feed().articleId).content).toBe('新的');
  dispatch('UPDATE_FEED_TAGS', {feedId: 'f1'});
  expect(feed()).toMatchObject({tags: ['诗'], ctrbTags: []});
});

test("fields of a wrong type get their defaults, and damaged entries aren't restored", () => {
  const {dispatch, state} = storeWithFeed();
  dispatch('ADD_STATUSLIST_DATAS', {datas: [{feed: {id: 'f2', tags: 'x', reviews: 5, likeCount: 'many'} as any}]});
  dispatch('REHYDRATE', {feed: {feedById: {f3: null, f4: {id: 'f4', title: '好'}}, draftById: 5, articleById: 'x'}});
  expect(feedById(state(), 'f2').toJS()).toMatchObject({tags: [], reviews: [], likeCount: 0});
  expect(feedById(state(), 'f4').title).toBe('好');
  expect(state().feed.feedById.has('f3')).toBe(false);
});
