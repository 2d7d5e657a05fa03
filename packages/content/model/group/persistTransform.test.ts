import {groupTransformer} from './persistTransform';
import {getGroupById, getPlateList} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const used = stateAfter([
  [
    'ADD_GROUP_INFOS',
    {groupInfos: [{id: 'g1', name: '诗歌专栏', tags: ['诗歌'] as any, statData: {monthly: {articCnt: 2}}}]},
  ],
  ['ADD_GROUP_MEMBERS', {groupInfos: [{groupId: 'never-loaded', members: []}]}],
  ['SET_PLATE_LIST', {plateType: 'plate', plateList: {hot: {name: '热门', datas: [{groupId: 'g1'}]}}}],
  ['ADD_SOCIAL_STATUS', {userId: 'u1', inboxType: 'default', statusIds: ['s1']}],
]);

const restart = async () => {
  const {key, save, restore} = groupTransformer({});
  return {[key]: await restore(JSON.parse(JSON.stringify(await save(used.group))))};
};

test('only groups and plates are restored at the next app start', async () => {
  const state = stateAfter([['REHYDRATE', await restart()]]);
  expect(
    getGroupById(state, 'g1').equals(getGroupById(used, 'g1').set('statData', getGroupById(state, 'g1').statData)),
  ).toBe(true);
  expect(getGroupById(state, 'g1').statData).toEqual({monthly: {articCnt: 2}});
  expect(getPlateList(state, 'plate')).toEqual(getPlateList(used, 'plate'));
  expect(state.group.socialStatus.size).toBe(0);
  expect(state.group.groupById.has('never-loaded')).toBe(false);
});

test('only the 300 groups loaded last are saved, including old ones that were loaded again', async () => {
  const many = Array.from({length: 400}, (_, n) => ({id: `g${n}`}));
  const seen = stateAfter([
    ['ADD_GROUP_INFOS', {groupInfos: many}],
    ['ADD_GROUP_INFOS', {groupInfos: [{id: 'g3'}, {id: 'g7'}]}],
  ]);
  expect(stateAfter([['ADD_GROUP_INFOS', {groupInfos: [{id: 'g3'}, {id: 'g7'}]}]], seen).group).toBe(seen.group);
  const kept = Object.keys(((await groupTransformer().save(seen.group)) as any).groupById);
  expect(kept).toHaveLength(300);
  expect([kept[0], ...kept.slice(-3)]).toEqual(['g102', 'g399', 'g3', 'g7']);
});

test('damaged groups are logged and left out', () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  const state = stateAfter([['REHYDRATE', {group: {groupById: {g1: {name: '诗歌'}, g2: 5}}}]]);
  expect(state.group.groupById.size).toBe(0);
  expect(log).toHaveBeenCalledWith('onRehydrate error:', expect.any(Error));
  log.mockRestore();
  expect(
    stateAfter([
      ['REHYDRATE', {}],
      ['REHYDRATE', undefined],
    ]).group,
  ).toBe(stateAfter([]).group);
});

test('a reset empties the slice', () => {
  expect(stateAfter([['WEXA_APP_RESET', {}]], used).group.equals(stateAfter([]).group)).toBe(true);
});
