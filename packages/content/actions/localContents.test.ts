import {feedDraftDetailInfoById, getFeedReviewDraft} from '../model/feed/selectors';
import {testState} from '../model/lists/testState';
import {createArticle, createFeed, createReview} from './localContents';

test('a text that couldn’t be sent keeps its author’s choices', () => {
  const {dispatch, state} = testState();
  const written = {userId: 'u1', operType: 'create'} as const;
  dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: 'u1'});

  const chosen = {privacy: true, category: 'noticeFeed', ctrbTags: ['classSite_g1_1_二班'], tags: ['通知']};
  dispatch('CREATE_LOCAL_FEED', {
    ...written,
    feed: createFeed({...chosen, feedType: 'article'}, {feedId: 'f1', articleId: 'a1', creatorId: 'u1'}),
    article: createArticle({content: '周五交作业'}, {articleId: 'a1'}),
  });
  expect(feedDraftDetailInfoById(state(), 'f1')).toMatchObject({...chosen, content: '周五交作业'});

  const marks = {reviewScore: 4, atUsers: [{id: 'u2', nickname: '谷雨'}]};
  dispatch('CREATE_LOCAL_REVIEW', {
    ...written,
    feedId: 'f2',
    review: createReview({...marks, feedId: 'f2'}, {reviewId: 'r1', creatorId: 'u1'}),
    article: createArticle({content: '写得真好'}, {articleId: 'a2'}),
  });
  expect(getFeedReviewDraft(state(), 'f2')).toMatchObject({...marks, content: '写得真好'});
});
