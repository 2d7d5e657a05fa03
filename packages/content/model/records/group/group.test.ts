import {ActivityInfo} from './ActivityInfo';
import {Group} from './Group';
import {GroupMember} from './GroupMember';
import {SchoolInfo} from './SchoolInfo';

const raw = {
  objectId: 'g1',
  articCnt: 4,
  creator: {objectId: 'u1', id: 'other'},
  abstUser: 'u2',
  membRole: 'r1',
  latestFeed: [{objectId: 'f1'}, {id: 'f2'}],
  tags: ['诗歌'],
  groupMember: {objectId: 'm1'},
};

test('a group can be parsed as a complete record, or as only the fields of the response', () => {
  const group = Group.fromCloudFuncResult(raw);
  expect(group).toMatchObject({
    id: 'g1',
    articleCnt: 4,
    creatorId: 'u1',
    abstUser: 'u2',
    memberRole: 'r1',
    memberCnt: 0,
  });
  expect([group.abstFeeds.toArray(), group.tags.toArray()]).toEqual([['f1', 'f2'], ['诗歌']]);
  const {abstFeeds, ...fields} = Group.parseGroupPureObject(raw);
  expect(fields).toEqual({id: 'g1', articleCnt: 4, creatorId: 'u1', abstUser: 'u2', memberRole: 'r1', tags: ['诗歌']});
  expect(abstFeeds?.toArray()).toEqual(['f1', 'f2']);
});

test('a group with a plain `creatorId` keeps it', () => {
  const hit = {id: 'g1', name: '诗歌专栏', creatorId: 'u1'};
  expect([Group.fromCloudFuncResult(hit).creatorId, Group.parseGroupPureObject(hit).creatorId]).toEqual(['u1', 'u1']);
});

test('statistics are parsed, but a pointer to them is ignored', () => {
  const monthly = {liveness: 5};
  expect(Group.fromCloudFuncResult({statData: {monthly}}).statData).toEqual({monthly});
  expect(Group.fromCloudFuncResult({statData: {objectId: 's1'}}).statData).toBeUndefined();
  expect(Group.parseGroupPureObject({statData: {objectId: 's1'}})).toEqual({});
});

test.each([
  [{articCnt: 0, articleCnt: 5}, 5],
  [{articCnt: 0}, 0],
])('the number of articles of %j is %i', (answer, count) => {
  expect(Group.fromCloudFuncResult(answer).articleCnt).toBe(count);
});

test('the id of a membership is not that of its user', () => {
  expect(GroupMember.fromCloudFuncResult({objectId: 'm1', user: {objectId: 'u1'}})).toMatchObject({
    id: 'm1',
    userId: 'u1',
  });
  expect(GroupMember.fromCloudFuncResult({id: 'u1', user: 'u1'} as object).id).toBeUndefined();
});

test('an object of the backend library is parsed with its id and dates', () => {
  const latestFeed = [{id: 'f1'}];
  const object = {
    id: 'g1',
    createdAt: new Date(0),
    attributes: {articCnt: 2, creator: {id: 'u1'}},
    get: () => latestFeed,
  };
  expect(Group.fromLeanCloudObject(object)).toMatchObject({
    id: 'g1',
    createdAt: '1970-01-01T00:00:00.000Z',
    articleCnt: 2,
    creatorId: 'u1',
  });
});

test('an activity has the ids of its feeds and the groups in which it was announced, even if a name contains "_"', () => {
  const relatedFeed = {objectId: 'f1', ctrbTags: ['classSite_g1_1_A', 'interest_g2_1_B_C']};
  expect(
    ActivityInfo.parseAsPureObject({groupId: 'a1', relatedFeed, publicFeed: {objectId: 'f2'}, article: {}}),
  ).toEqual({
    groupId: 'a1',
    relatedFeedId: 'f1',
    publicFeedId: 'f2',
    publishGroups: [
      {name: 'A', subType: 'classSite', groupId: 'g1'},
      {name: 'B_C', subType: 'interest', groupId: 'g2'},
    ],
  });
  expect([ActivityInfo.parseAsPureObject(), SchoolInfo.parseAsPureObject()]).toEqual([{}, {}]);
});
