/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {addEducationRecord} from '@/packages/user/actions/education';
import {updateUserInfo} from '@/packages/user/actions/profile';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {activeUserId} from '@/packages/user/selectors/session';
import * as actions from '.';
import {failNextCall, type RequestFailure} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const TEACHER = '沈砚秋';
const ARTICLE = feedOf('外婆的秤');
const CLASS = groupOf('初中2班', '纸鹤中学');

let backend: Backend;
let store: TestStore;
const run = (create: any, params: object) => outcome(bindActionCreator(create, store.dispatch) as any, params as any);

/**
 * Signs in another user before the next response arrives, other than one with the backend's time. Returns the requests
 * that are sent afterwards.
 */
function switchUserDuringRequest(): string[] {
  const {request} = backend;
  const sent: string[] = [];
  backend.request = async call => {
    if (call.path.includes('/date')) return request(call);
    backend.request = request;
    const answer = await request(call);
    await store.dispatch(logOut());
    await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('林小满'))}));
    backend.request = later => {
      if (!later.path.endsWith('wexaInsertActiveUser')) sent.push(later.path);
      return request(later);
    };
    return answer;
  };
  return sent;
}

const comment = {parentId: ARTICLE, parentType: 'feed', text: '说给外婆', abstract: '', atUsers: []};
const forward = {feedId: ARTICLE, message: '读一读', syncToCommentFlag: false, atUsers: []};
const column = {subType: 'interest', type: 'public', name: '窗台植物', desc: '', tags: ['随笔']};
const corpus = {type: 'group', parent: CLASS, corpusInfo: {name: '冬天的第一篇', desc: '从雪写起'}};
const school = {schoolCode: 'S002', schoolName: '潮声中学', beginTime: [2023, 9], endTime: [2026, 6], period: '高中'};

test.each<[what: string, func: string, create: any, params: object, trouble: RequestFailure]>([
  ['comment', 'wexaPostComment', actions.publishComment, comment, 'not sent'],
  ['forward', 'wexaRepostFeed', actions.repostFeed, forward, 'not sent'],
  ['notice', 'wexaAddGroupNotice', actions.addGroupNotice, {groupId: CLASS, content: '明天带伞'}, 'not sent'],
  ['new column', 'wexaCreateGroup_2', actions.createGroup, {groupInfo: column}, 'not sent'],
  ['new column whose response was lost', 'wexaCreateGroup_2', actions.createGroup, {groupInfo: column}, 'cut off'],
  ['new set of homework whose response was lost', 'wexaCreateCorpus', actions.createCorpus, corpus, 'cut off'],
  ['new school record whose response was lost', 'wexaAddEducationRecord', addEducationRecord, school, 'cut off'],
])(
  'a %s that is tried again is never sent in the name of the next user',
  async (_what, func, create, params, trouble) => {
    ({backend, store} = await startContent(TEACHER));
    failNextCall(backend, func, trouble);
    expect(await run(create, params)).toMatchObject({ok: false});
    const sent = switchUserDuringRequest();
    expect(await run(create, params)).toMatchObject({ok: false});
    expect(activeUserId(store.getState())).toBe(idFromName('林小满'));
    expect(sent).toEqual([]);
  },
);

const coverImage = {type: 'file', fileUri: 'https://pictures.test/a.png'};

test.each<[what: string, create: any, params: object]>([
  ['a new column', actions.createGroup, {groupInfo: {...column, coverImage}}],
  ['a class', actions.updateGroup, {groupId: CLASS, groupInfo: {coverImage}}],
  ['a set of homework', actions.createCorpus, {...corpus, corpusInfo: {...corpus.corpusInfo, coverImage}}],
  ['a profile', updateUserInfo, {avatar: coverImage}],
])('a picture for %s is never saved in the name of the next user', async (_what, create, params) => {
  ({backend, store} = await startContent(TEACHER));
  const sent = switchUserDuringRequest();
  expect(await run(create, params)).toMatchObject({ok: false});
  expect(sent).toEqual([]);
});
