/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {addEducationRecord, deleteEducationRecord} from '@/packages/user/actions/education';
import {manageIntegral} from '@/packages/user/actions/points';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import * as actions from '.';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

let backend: Backend;
let store: TestStore;
const run = (create: any, params: object) => outcome(bindActionCreator(create, store.dispatch) as any, params as any);

const ownClass = groupOf('初中2班', '纸鹤中学');

interface Made {
  /**
   * The parameters of the retry, if they differ from the first try. The retry must still recognise the created object.
   */
  again?: object;
  func: string;
  create: any;
  params: object;
  rows: () => {objectId: string}[];
  remove: [func: string, create: any, params: (id: string) => object];
}

const newColumn = {subType: 'interest', type: 'public', name: '窗台植物', desc: '每天浇水的记录', tags: ['随笔']};
const corpus = {type: 'group', parent: ownClass};
const school = {schoolCode: 'S002', schoolName: '潮声中学', beginTime: [2023, 9], endTime: [2026, 6], period: '高中'};

const made: [name: string, who: string, thing: Made][] = [
  [
    'a notice of a class',
    '沈砚秋',
    {
      func: 'wexaAddGroupNotice',
      create: actions.addGroupNotice,
      params: {groupId: ownClass, content: '明天带伞 '},
      rows: () => backend.db.find('GroupNotice', {content: '明天带伞'}),
      remove: ['wexaDeleteGroupNotice', actions.deleteGroupNotice, noticeId => ({groupId: ownClass, noticeId})],
    },
  ],
  [
    'a column',
    '林小满',
    {
      func: 'wexaCreateGroup_2',
      create: actions.createGroup,
      params: {groupInfo: newColumn},
      again: {groupInfo: {...newColumn, desc: '浇水和晒太阳的记录'}},
      rows: () => backend.db.find('Group', {name: '窗台植物'}),
      remove: ['wexaDeleteGroup_2', actions.deleteGroup, groupId => ({groupId})],
    },
  ],
  [
    'a set of homework',
    '沈砚秋',
    {
      func: 'wexaCreateCorpus',
      create: actions.createCorpus,
      params: {...corpus, corpusInfo: {name: '冬天的第一篇', desc: '从雪写起'}},
      again: {...corpus, corpusInfo: {name: '冬天的第一篇', desc: '从风写起'}},
      rows: () => backend.db.find('Corpus', {name: '冬天的第一篇'}),
      remove: ['wexaDeleteCorpus', actions.deleteCorpus, corpusId => ({parent: ownClass, corpusId})],
    },
  ],
  [
    'a broadcast',
    '站长老周',
    {
      func: 'wexaPostSysBroad',
      create: actions.postSysBroad,
      params: {content: '今晚维护'},
      rows: () => backend.db.find('Message').filter(({data}) => data.includes('今晚维护')),
      remove: ['wexaDelSysBroad', actions.delSysBroad, msgId => ({msgId})],
    },
  ],
  [
    'a school in the user’s education history',
    '林小满',
    {
      func: 'wexaAddEducationRecord',
      create: addEducationRecord,
      params: school,
      rows: () => backend.db.find('Education', {user: idFromName('林小满'), schoolCode: 'S002'}),
      remove: ['wexaDeleteEducationRecord', deleteEducationRecord, educationId => ({educationId})],
    },
  ],
];

test.each(made)(
  '%s is created once by several tries, and a repeated deletion succeeds',
  async (_, who, {func, create, params, again = params, ...more}) => {
    const {
      rows,
      remove: [deletion, removing, paramsFor],
    } = more;
    ({backend, store} = await startContent(who));
    for (const trouble of ['refused', 'not sent', 'cut off'] as const) {
      failNextCall(backend, func, trouble);
      expect(await run(create, params).then(({ok}) => ok && trouble)).toBe(false);
    }
    expect(rows()).toHaveLength(1);
    const ends = await Promise.all([run(create, again), run(create, again)]);
    expect(ends).toMatchObject([{ok: true}, {ok: true}]);
    expect(rows()).toHaveLength(1);
    const {desc} = ((again as any).groupInfo ?? (again as any).corpusInfo ?? {}) as {desc?: string};
    if (desc) expect(rows()).toMatchObject([{desc}]);

    const asked = paramsFor(rows()[0].objectId);
    failNextCall(backend, deletion, 'not answered');
    expect(await run(removing, asked)).toMatchObject({ok: false});
    expect(await run(removing, asked)).toMatchObject({ok: true});
  },
);

test('points from an administrator are credited once if the response is lost', async () => {
  ({backend, store} = await startContent('站长老周'));
  failNextCall(backend, 'wexaManageIntegral', 'not answered');
  expect(await run(manageIntegral, {userId: idFromName('唐果'), point: 7, desc: '板报'})).toMatchObject({ok: true});
  expect(backend.db.find('Integral', {desc: '板报'})).toHaveLength(1);
});

test('equal points can be given twice, even if a request for other points fails in between', async () => {
  ({backend, store} = await startContent('站长老周'));
  const give = (desc: string) => run(manageIntegral, {userId: idFromName('唐果'), point: 7, desc});
  await give('朗诵');
  const {request} = backend;
  let isDown = false;
  backend.request = async call => {
    isDown ||= call.path.endsWith('/functions/wexaManageIntegral');
    if (isDown) throw new TypeError('Network request failed');
    return request(call);
  };
  expect(await give('板报')).toMatchObject({ok: false});
  backend.request = request;
  expect(await give('朗诵')).toMatchObject({ok: true});
  expect(backend.db.find('Integral', {desc: '朗诵'})).toHaveLength(2);
});

test.each([
  ['if that is chosen in the first try', true],
  ['if that is chosen only in the second try', false],
])(
  'a column’s followers are notified once of a recommendation, and once when its message changes: %s',
  async (_, isTold) => {
    ({backend, store} = await startContent('沈砚秋'));
    const groupId = groupOf('批改本的边角');
    const {db} = backend;
    const isRecommended = (content: string) =>
      db.count('Status', {group: groupId, inboxType: 'groupRecommendation', content});
    const {content: feedId} = db
      .find('Status', {group: groupId, inboxType: 'default'})
      .find(({content}) => !isRecommended(content))!;
    const told = () => db.find('Status', {type: 'recommendAndRepostFeed', content: feedId}).length;
    const recommend = (recommendMsg: string, type?: 'update', repostFlag = true) =>
      run(actions.contributionIntoRecommendation, {feedId, groupId, recommendMsg, repostFlag, type});
    const before = told();

    failNextCall(backend, 'wexaContributeIntoRecommendation', 'cut off');
    expect(await recommend('读两遍', undefined, isTold)).toMatchObject({ok: false});
    expect(await recommend('读三遍')).toMatchObject({ok: true});
    expect(told()).toBe(before + 1);
    expect(db.find('StatusMetadata', {contentId: feedId, groupId})).toMatchObject([{recommendMsg: '读三遍'}]);

    failNextCall(backend, 'wexaUpdateOrDeleteRecommendMsg', 'cut off');
    expect(await recommend('读四遍', 'update')).toMatchObject({ok: false});
    expect(await recommend('读四遍', 'update')).toMatchObject({ok: true});
    expect(told()).toBe(before + 2);
  },
);
