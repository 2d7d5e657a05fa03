import {getIdArray, getObjectId} from '@/packages/common/objectIds';
import {Feed} from './Feed';
import {LikeDetail} from './LikeDetail';
import {Review} from './Review';
import {Status, StatusMetadata} from './Status';

test('a feed can be parsed from raw form, from record form, from the storage, and in part', () => {
  const raw = {
    objectId: 'f1',
    title: '远方',
    creator: {objectId: 'u1'},
    article: {objectId: 'a1'},
    draft: {objectId: 'a2'},
    tags: ['诗', ''],
    reviews: [{objectId: 'r1'}],
    likeUsers: [{objectId: 'u2'}],
    postedGroups: [{id: 'g1'}],
    homeworkOwners: ['g2'],
    relatedActivity: null,
    likeCount: 3,
  };
  expect(Feed.fromCloudFuncResult(raw).toJS()).toMatchObject({
    id: 'f1',
    creatorId: 'u1',
    articleId: 'a1',
    draftArticleId: 'a2',
    tags: ['诗'],
    reviews: [],
    likeUsers: ['u2'],
    postedGroups: ['g1'],
    homeworkOwners: ['g2'],
    relatedActivityId: undefined,
    active: 1,
  });
  const recordForm = {id: 'f1', creatorId: 'u1', articleId: 'a1', postedGroups: ['g1'], tags: ['诗']};
  expect(Feed.fromCloudFuncResult(recordForm).toJS()).toMatchObject(recordForm);

  const {objectId, ...attributes} = raw;
  const createdAt = new Date('2026-01-01T00:00:00Z');
  expect(Feed.fromLeancloudObject({id: objectId, createdAt, updatedAt: createdAt, attributes}).toJS()).toMatchObject({
    id: 'f1',
    creatorId: 'u1',
    createdAt: '2026-01-01T00:00:00.000Z',
  });

  expect(Feed.parseFeedPureObj({objectId: 'f1', creator: {objectId: 'u1'}, likeCount: 3, ...{odd: 1}})).toEqual({
    id: 'f1',
    creatorId: 'u1',
    likeCount: 3,
  });
});

test('a status is parsed alike whether its fields are at the top level or under `data`', () => {
  const fields: any = {
    content: {objectId: 'f1'},
    source: 'u1',
    group: {id: 'g1'},
    type: 'postFeed',
    metadata: {objectId: 'm1'},
  };
  const status = Status.fromCloudFuncResult({objectId: 's1', ...fields});
  expect(status.toObject()).toMatchObject({id: 's1', content: 'f1', source: 'u1', group: 'g1', metadataId: 'm1'});
  expect(Status.fromCloudFuncResult({objectId: 's1', data: fields}).equals(status)).toBe(true);
});

test('pointers become ids', () => {
  expect(
    Review.fromCloudFuncResult({objectId: 'r1', parent: {objectId: 'f1'}, atUsers: [{id: 'u1'}]}).toJS(),
  ).toMatchObject({id: 'r1', parent: 'f1', atUsers: [{id: 'u1'}]});
  expect(LikeDetail.fromCloudFuncResult({objectId: 'l1', sender: {objectId: 'u1'}}).senderId).toBe('u1');
  expect(StatusMetadata.fromCloudFuncResult({objectId: 'm1', approver: {objectId: 'u1'}}).approverId).toBe('u1');
  const both = [{id: 'a', objectId: 'b'}];
  expect([getObjectId(both), getIdArray(both), getObjectId('x'), getObjectId([]), getObjectId({})]).toEqual([
    'b',
    ['a'],
    'x',
    undefined,
    undefined,
  ]);
});
