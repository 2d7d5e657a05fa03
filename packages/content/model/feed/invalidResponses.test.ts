import type {ActionType} from '@/packages/common/actions';
import {testState} from '../lists/testState';
import * as memoized from '../memo/views';
import {confirmedDraftHandlers} from './confirmedDrafts';
import {contributionHandlers} from './contributions';
import {detailHandlers} from './details';
import {listHandlers} from './listHandlers';
import {publishingHandlers} from './publishing';
import * as selectors from './selectors';
import {serverDraftHandlers} from './serverDrafts';
import {socialHandlers} from './social';

const types = [
  listHandlers,
  confirmedDraftHandlers,
  serverDraftHandlers,
  publishingHandlers,
  detailHandlers,
  contributionHandlers,
  socialHandlers,
  {UPDATE_FEED_ATTRS_SUCCESS: 0, UPDATE_FEED_TAGS: 0},
].flatMap(handlers => Object.keys(handlers)) as ActionType[];

/** An object that can be used as a feed, a review, an article, a status or a list row. */
const row = (value: unknown) => ({
  id: 'f1',
  feedType: 'article',
  tags: value,
  reviews: value,
  likeUsers: value,
  atUsers: value,
  articles: value,
  articleId: value,
  parent: value,
  creatorId: value,
  createdAt: value,
  content: value,
  contributeRecords: value,
  feed: value,
  review: value,
  article: value,
  status: value,
  statusMetadata: value,
  metadataId: value,
  likeCount: value,
  score: value,
  statusType: value,
  contentType: 'feed',
  type: 'postFeedDraft',
});

const scalars = [undefined, null, 'x', 7, {}, [], [null]];
const junk = [...scalars, ...scalars.flatMap(value => [row(value), [row(value)], row(row(value)), [row(row(value))]])];

/** Payload fields that the client sets itself, so they are never malformed. All other fields come from responses. */
const own = {userId: 'u1', feedId: 'f1', reviewId: 'r1', activeUser: 'u1', operType: 'create', parentId: 'f1'};

const {getSortedReviewIds, FEED_REDUCER_KEY: _key, ...others} = selectors;

test('malformed responses break neither the reducer nor the selectors', () => {
  const {dispatch, state} = testState();
  dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: 'u1'});
  for (const value of junk) {
    for (const type of types) {
      dispatch(type, new Proxy<any>(own, {get: (target, field) => (field in target ? target[field] : value)}));
      if (type === 'DELETE_FEEDS') dispatch('ADD_FEED_INFOS', {feedList: [{id: 'f1', reviews: ['r1', 'f1'] as any}]});
    }
    for (const id of ['f1', 'r1', undefined]) {
      for (const select of Object.values(others)) (select as any)(state(), id, 'u1');
      for (const select of Object.values(memoized)) (select as any)(state(), new Map(), id, 'android');
    }
    getSortedReviewIds(state(), ['r1', 'f1']);
  }
  expect(selectors.feedById(state(), 'f1').id).toBe('f1');
});
