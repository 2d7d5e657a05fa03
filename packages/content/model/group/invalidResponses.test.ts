import {plateAndActivityHandlers} from './activities';
import {applicationHandlers} from './applications';
import {groupHandlers} from './groups';
import {groupIdListHandlers} from './idLists';
import {memberHandlers} from './members';
import {groupReducer} from './reducer';
import {schoolHandlers} from './schools';
import * as selectors from './selectors';
import {stateAfter} from './stateAfter.fixture';
import {statusListHandlers} from './statusLists';

const types = [
  groupHandlers,
  memberHandlers,
  plateAndActivityHandlers,
  schoolHandlers,
  groupIdListHandlers,
  statusListHandlers,
  applicationHandlers,
].flatMap(handlers => Object.keys(handlers));

const row = (value: unknown) => ({
  id: 'g1',
  groupId: 'g1',
  userId: 'u1',
  statusId: 's1',
  feedId: 'f1',
  members: value,
  tags: value,
  status: value,
  memberCnt: value,
  statData: value,
  processCounts: value,
  groupNotices: value,
  abstFeeds: value,
  datas: value,
  schoolInfo: value,
  starSchoolDetailInfo: value,
  starHistory: value,
  latestFeedIds: value,
  judges: value,
});

const scalars = [undefined, null, 'x', 7, {}, []];
const junk = [...scalars, [null], ...scalars.flatMap(value => [row(value), [row(value)], {x: row(value)}])];

/** Payload fields that the client sets itself, so they are never malformed. All other fields come from responses. */
const own = {
  groupId: 'g1',
  userId: 'u1',
  statusId: 's1',
  feedId: 'f1',
  id: 'g1',
  starId: 'g1',
  markup: 3,
  operType: 'add',
  inboxType: 'default',
  corpusType: 'topic',
  corpusId: 'k1',
  statusType: 'applyContribute',
  plateType: 'plate',
  listPropName: 'userGroups',
  middlePath: ['u1'],
  isLocalAdd: true,
  isUpdateCnt: true,
  isUpdatePublishGroups: true,
  cntProps: {memberCnt: 1},
  filterBy: undefined,
  feedType: undefined,
  searchKey: undefined,
  pagingMode: undefined,
};

const {getGroupsByIdList, getGroupIdsByPath, GROUP_REDUCER_KEY: _key, ...others} = selectors;

test('malformed responses break neither the reducer nor the selectors', () => {
  let {group, feed, user} = stateAfter([
    [
      'ADD_STATUSLIST_DATAS',
      {datas: [{status: {id: 's1', content: 'f1', group: 'g1'}, feed: {id: 'f1', creatorId: 'u1'}}]},
    ],
  ]);
  for (const value of junk) {
    for (const type of types) {
      const payload = new Proxy<any>(own, {get: (target, field) => (field in target ? target[field] : value)});
      group = groupReducer(group, {type, payload});
    }
    const state = {group, feed, user} as ReturnType<typeof stateAfter>;
    getGroupsByIdList(state, ['g1']);
    getGroupIdsByPath(state, ['userGroups', 'u1']);
    for (const select of Object.values(others) as ((...args: unknown[]) => unknown)[]) {
      for (const args of [['g1', 'u1'], ['u1', 'g1'], ['plate'], ['article', 'u1', 'default'], [own]])
        select(state, ...args);
    }
  }
  expect(selectors.getGroupById({group} as any, 'g1').id).toBe('g1');
});
