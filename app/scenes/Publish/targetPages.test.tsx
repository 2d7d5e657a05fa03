import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {PressGuard} from '@/app/router/PressGuard';
import {fetchConfig} from '@/app/services/config';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {addMembers, removeMember} from '@/backend/groups/members';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {asDoubleTap, createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {fetchFeedContent} from '@/packages/content/actions';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {feedById} from '@/packages/content/model/feed/lookups';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import ActivityConfigurationScene from './configuration/ActivityConfigurationScene';
import NoticeConfigurationScene from './configuration/NoticeConfigurationScene';
import ChooseContributeScene from './tags/ChooseContributeScene';
import HomeworkSubmissionManagerScene from './tags/HomeworkSubmissionManagerScene';
import SearchTagScene from './tags/SearchTagScene';
import SubmissionManagerScene from './tags/SubmissionManagerScene';
import TagManagerScene from './tags/TagManagerScene';

const mockScene = {key: 'PAGE', id: 's1', isShowing: () => true};
const mockRoutes = [{routeName: 'HOME_TABS'}, {routeName: 'MINE'}, {routeName: 'SUBMISSION_MANAGER'}];
const mockBackHandlers: (() => boolean)[] = [];
jest.mock('@/app/platform/backButton', () => ({
  onBackButton(handle: () => boolean) {
    mockBackHandlers.push(handle);
    return () => void mockBackHandlers.splice(mockBackHandlers.indexOf(handle), 1);
  },
}));
jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn(), hideGuide: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(() => true),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  getRoutes: () => mockRoutes,
  useScene: () => mockScene,
}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

async function signInAs(nickname: string) {
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  const userId = idFromName(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserInfo({userId}));
  await store.dispatch(fetchUserPermissions({userId}));
  await store.dispatch(fetchConfig());
}

async function show<P extends object>(Scene: ComponentType<P>, props: NoInfer<P>) {
  const shown = (own: P) => (
    <Provider store={store as any}>
      <Scene {...own} />
    </Provider>
  );
  const page = render(shown(props));
  await settle();
  return {
    ...page,
    change: async (more: Partial<P>) => {
      page.rerender(shown({...props, ...more}));
      await settle();
    },
  };
}

const press = async (text: string | RegExp, time?: number) => {
  fireEvent.press(screen.getAllByText(text).at(-1)!);
  await settle(time);
};
const choose = async (name: string) => {
  await press(`#${name}`);
  await press('选择');
};
/** Android's back button; false means that the router handles the press and closes the page. */
const pressBack = () => mockBackHandlers.findLast(handle => handle()) !== undefined;
const lastToast = () => jest.mocked(showToast).mock.lastCall?.[0]?.text;
const target = (kind: string, name: string, campus?: string, flag = 1) =>
  `${kind}_${groupId(name, campus)}_${flag}_${name}`;

const CLASS = ['初中2班', '纸鹤中学'] as const;
const ARTICLE = feedId('外婆的秤');

beforeEach(async () => {
  jest.clearAllMocks();
  // these tests cause failures, and each is logged
  jest.spyOn(console, 'warn').mockImplementation();
  await signInAs('林小满');
});

describe('the groups of a public article', () => {
  const COLUMN = 'interest_c1_0_第_0_号信箱';
  const HOMEWORK = 'classSite:homework_k1_0_初中_0_班';
  const PLATE = 'plate_p1_1_诗与书信';

  test('are sent as public ones with their full names, homework last', async () => {
    const handlePublish = jest.fn();
    await show(SubmissionManagerScene, {tags: ['诗歌'], ctrbTags: [HOMEWORK, COLUMN, PLATE], handlePublish});
    expect(backend.control.calls().at(-1)).toMatchObject({params: {plateId: 'p1', tags: ['诗歌']}});
    expect([screen.queryByText('第_0_号信箱'), screen.queryByText('诗与书信')]).toEqual([expect.anything(), null]);
    await choose('厨房里的秘密');
    await press('完成');
    await press('完成');
    expect(handlePublish).toHaveBeenCalledTimes(1);
    const sent = handlePublish.mock.lastCall[0];
    expect(sent).toMatchObject({
      privacy: false,
      tags: ['诗歌'],
      ctrbTags: [
        'interest_c1_1_第_0_号信箱',
        PLATE,
        target('activity', '厨房里的秘密'),
        'classSite:homework_k1_1_初中_0_班',
      ],
    });
    await act(async () => sent.callback());
    await press('完成');
    expect(handlePublish).toHaveBeenCalledTimes(2);
  });

  test('are at most twelve, including the plate, and fixed ones can’t be removed', async () => {
    const others = Array.from({length: 10}, (_, index) => `interest_c${index}_1_专栏${index}`);
    const props = {ctrbTags: [PLATE, ...others], disableCancelCtrbTags: true};
    const page = await show(SubmissionManagerScene, props);
    await press('专栏3');
    expect(lastToast()).toBe('标签已投稿不可取消');
    await choose('厨房里的秘密');
    await choose('路上的十分钟');
    expect(lastToast()).toBe('标签已达上限');
    fireEvent.press(screen.getByLabelText('取消 厨房里的秘密'));
    await settle();
    const found = {type: 'activity', data: {objectId: 'a9', name: '新来的', canPost: true, from: 'search'}};
    await page.change({searchTag: found});
    expect(screen.getAllByText(/新来的/)).toHaveLength(2);
    // choosing the tag again in the search removes it
    await page.change({searchTag: {...found}});
    expect(screen.queryByText(/新来的/)).toBeNull();
  });

  test.each([
    ['submissionManager', 'wexaUpdateFeedTags', '选择标签投稿失败！', '选择标签投稿成功！'],
    ['publicPublish', 'wexaUpdateFeed', '公开发布文章失败！', /^文章公开发布成功！/],
  ])(
    'stay unchanged after a refused change, which shows a toast, and the next try succeeds: %s',
    async (source, func, failure, success) => {
      if (source === 'publicPublish') backend.db.update('Feed', ARTICLE, {privacy: true});
      const {ctrbTags, tags} = backend.db.getOrThrow('Feed', ARTICLE);
      await store.dispatch(fetchFeedContent({feedId: ARTICLE}));
      await show(SubmissionManagerScene, {source, feedId: ARTICLE, tags, ctrbTags, disableCancelCtrbTags: true});
      await choose('路上的十分钟');
      backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
      await press('完成');
      expect(lastToast()).toBe(failure);
      expect([popIfShowing, open].map(way => jest.mocked(way).mock.calls.length)).toEqual([0, 0]);
      await press('完成');
      expect(lastToast()).toEqual(expect.stringMatching(success));
      const activity = target('activity', '路上的十分钟');
      expect(backend.db.getOrThrow('Feed', ARTICLE)).toMatchObject({privacy: false, ctrbTags: [...ctrbTags, activity]});
      if (source === 'submissionManager') expect(popIfShowing).toHaveBeenCalledTimes(1);
      else expect(open).toHaveBeenCalledWith('FEED_DETAIL', expect.objectContaining({popActionName: 'MINE'}));
    },
  );

  test.each([
    ['submissionManager', true],
    ['publicPublish', false],
  ])('include a class that the author has left only for "submissionManager" (%s: %s)', async (source, isChosen) => {
    const ctrbTags = [target('classSite', ...CLASS)];
    const group = backend.db.getOrThrow('Group', groupId(...CLASS));
    removeMember(backend.db, group, idFromName('林小满'));
    await show(SubmissionManagerScene, {source, feedId: ARTICLE, ctrbTags});
    expect(Boolean(screen.queryByLabelText(/^取消 .*初中2班/))).toBe(isChosen);
  });

  test('include a renamed column under its new name', async () => {
    const handlePublish = jest.fn();
    const ctrbTags = [target('interest', '海边来信').replace('海边', '山里')];
    await show(SubmissionManagerScene, {ctrbTags, handlePublish});
    expect(screen.queryByText('山里来信')).toBeNull();
    await press('完成');
    expect(handlePublish.mock.lastCall[0].ctrbTags).toEqual([target('interest', '海边来信')]);
    fireEvent.press(screen.getByLabelText('取消 海边来信'));
    expect(screen.queryByLabelText('取消 海边来信')).toBeNull();
  });

  test.each([
    ['submissionManager', '投稿失败', undefined],
    ['publicPublish', '活动已结束，请取消该活动后再发布', undefined],
    ['publicPublish', '活动已结束，请取消该活动后再发布', () => undefined],
  ])('can’t include an ended contest, as a toast says: %s', async (source, words, failCallback) => {
    if (source === 'publicPublish') backend.db.update('Feed', ARTICLE, {privacy: true});
    const {ctrbTags, tags} = backend.db.getOrThrow('Feed', ARTICLE);
    await show(SubmissionManagerScene, {source, feedId: ARTICLE, tags, ctrbTags, failCallback});
    await choose('路上的十分钟');
    backend.db.update('Group', groupId('路上的十分钟'), {status: 'expired'});
    await press('完成');
    expect(lastToast()).toBe(words);
  });

  test('can be loaded again after a failed request', async () => {
    backend.control.answer({func: 'wexaGetRecommendTags_v3_3', error: {code: 1, message: 'refused'}, times: 1});
    await show(SubmissionManagerScene, {});
    await press('点击重新加载');
    expect(screen.getByText('#厨房里的秘密')).toBeTruthy();
    expect(screen.queryByText('点击重新加载')).toBeNull();
  });
});

test.each<[string, string, ComponentType<any>, string, object]>([
  ['an article’s groups', '林小满', SubmissionManagerScene, '外婆的秤', {source: 'submissionManager'}],
  ['an article’s groups (editor)', '裴远山', SubmissionManagerScene, '外婆的秤', {source: 'submissionManager'}],
  ['making an article public', '林小满', SubmissionManagerScene, '被窝里的灯', {source: 'publicPublish'}],
  ['a notice’s groups', '沈砚秋', NoticeConfigurationScene, '周五的作文课改在图书馆', {}],
  ['an activity’s groups', '叶知微', ActivityConfigurationScene, '征稿：厨房里的秘密', {activityType: {type: 'x'}}],
])('the page for %s keeps a text in groups that it was added to meanwhile', async (_page, who, Scene, title, own) => {
  await signInAs(who);
  const id = feedId(title);
  const taken = (flag: number) => target('interest', '海边来信', undefined, flag);
  const [known, withdrawn] = [target('plate', '成长习作'), target('activity', '路上的十分钟')];
  backend.db.update('Feed', id, {ctrbTags: [known, withdrawn], tags: ['从前']});
  await store.dispatch(fetchFeedContent({feedId: id}));
  const {ctrbTags, tags, privacy} = backend.db.getOrThrow('Feed', id);
  const props = {source: 'submissionManager', feedId: id, tags, ctrbTags, disableCancelCtrbTags: true, ...own};
  await show(Scene, props);
  backend.db.update('Feed', id, {ctrbTags: [`${known}，改了名`, taken(privacy ? 0 : 1)], tags: ['现在']});
  // the response with these groups is lost once
  failNextCall(backend, 'wexaFetchFeedContentSimple', 'not answered');
  await press('完成');
  expect(lastToast()).toMatch(/成功/);
  const sent = {ctrbTags: [known, taken(1)], tags: ['现在'], privacy: false};
  expect(backend.db.getOrThrow('Feed', id)).toMatchObject(sent);
  const {ctrbTags: held} = feedById(store.getState() as any, id);
  expect(held).toEqual(sent.ctrbTags);
});

test('a group that was sent without a response and then deselected doesn’t keep the article', async () => {
  const {ctrbTags} = backend.db.getOrThrow('Feed', ARTICLE);
  await show(SubmissionManagerScene, {source: 'submissionManager', feedId: ARTICLE, ctrbTags});
  await choose('路上的十分钟');
  failNextCall(backend, 'wexaUpdateFeedTags', 'not answered');
  await press('完成');
  expect([lastToast(), backend.db.getOrThrow('Feed', ARTICLE).ctrbTags.length]).toEqual([
    '网络错误',
    ctrbTags.length + 1,
  ]);
  fireEvent.press(screen.getByLabelText('取消 路上的十分钟'));
  await press('完成');
  expect(backend.db.getOrThrow('Feed', ARTICLE).ctrbTags).toEqual(ctrbTags);
});

describe('the page for handing in homework', () => {
  const PLATE = 'plate_p1_0_成长习作';

  test('shows the corpora of the chosen classes, and a card only after a success', async () => {
    const handlePublish = jest.fn();
    const props = {tags: ['随笔'], ctrbTags: [PLATE], subCategory: 'homework', handlePublish};
    await show(HomeworkSubmissionManagerScene, props);
    await press('完成');
    expect(lastToast()).toBe('请选择班级或命题作业集哦');
    await choose(CLASS[0]);
    await choose('期末的最后一篇');
    fireEvent.press(screen.getByLabelText(`取消 ${CLASS[0]}`));
    await settle();
    expect([screen.queryByText(/期末的最后一篇/), screen.queryByText('#便条集')]).toEqual([null, null]);
    await choose(CLASS[0]);
    await press('完成');
    const sent = handlePublish.mock.lastCall[0];
    expect(sent).toMatchObject({
      privacy: true,
      subCategory: 'homework',
      ctrbTags: [target('classSite:homework', ...CLASS), PLATE],
    });
    await act(async () => sent.callback());
    expect(showGuidance).not.toHaveBeenCalled();
    await press('完成');
    const published = {feedId: 'f1', tags: ['随笔'], ctrbTags: []};
    await act(async () => handlePublish.mock.lastCall[0].callback(published));
    jest.mocked(showGuidance).mock.lastCall?.[0]?.sureBtn?.();
    expect(open).toHaveBeenCalledWith('SUBMISSION_MANAGER', {...published, source: 'publicPublish'});
  });

  test('begins with the class from which it was opened and its corpora, even if the class was renamed', async () => {
    const ctrbTags = [target('classSite', ...CLASS).replace(/[^_]*$/, '初中1班')];
    await show(HomeworkSubmissionManagerScene, {ctrbTags});
    expect(screen.getByLabelText(`取消 ${CLASS[0]}`)).toBeTruthy();
    expect(screen.getByText('命题作文集（我班级的命题作文）')).toBeTruthy();
  });

  test('leaves out a class that the student has left', async () => {
    const handlePublish = jest.fn();
    const others = target('classSite', '高中1班', '纸鹤中学');
    await show(HomeworkSubmissionManagerScene, {ctrbTags: [others, PLATE], subCategory: 'homework', handlePublish});
    expect(screen.queryByText('高中1班')).toBeNull();
    await press('完成');
    expect([lastToast(), handlePublish.mock.calls]).toEqual(['请选择班级或命题作业集哦', []]);
  });
});

const GuardedTagManager = () => (
  <PressGuard>
    <TagManagerScene />
  </PressGuard>
);

const fill = async () => {
  await press('点击选择');
  for (const name of ['原创', '科学手记']) await press(name, 450);
  await press('天文', 450);
  fireEvent.press(screen.getByLabelText('关闭'));
};

test.each<[string, ComponentType<any>, object, string]>([
  ['the tags', TagManagerScene, {category: 'reprintFeed'}, '私密保存'],
  ['the groups', SubmissionManagerScene, {}, '完成'],
  ['homework', HomeworkSubmissionManagerScene, {ctrbTags: [target('classSite', ...CLASS)]}, '完成'],
  ['a notice', NoticeConfigurationScene, {ctrbTags: [target('classSite', ...CLASS)]}, '完成'],
])('the page of %s can’t be closed while its publish runs', async (_what, Scene, own, submit) => {
  const [handlePublish, handleChangeCategory] = [jest.fn(), jest.fn()];
  await show(Scene, {...own, handlePublish, handleChangeCategory});
  if (Scene === TagManagerScene) await fill();
  await press(submit);
  handleChangeCategory.mockClear();
  expect(pressBack()).toBe(true);
  for (const change of [popIfShowing, handleChangeCategory]) expect(change).not.toHaveBeenCalled();
  await act(async () => handlePublish.mock.lastCall[0].callback());
  pressBack();
  expect(handleChangeCategory.mock.calls).toEqual(Scene === TagManagerScene ? [['reprintFeed']] : []);
  await press(submit);
  expect(handlePublish).toHaveBeenCalledTimes(2);
});

describe('the page of the required tags', () => {
  test('loads the tags again if they were missing at the app’s start', async () => {
    store = createAppStore();
    await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('林小满'))}));
    backend.control.answer({func: 'wexaFetchHomePageConfig', error: {code: 1, message: 'refused'}, times: 1});
    await show(TagManagerScene, {});
    expect(screen.queryByText('点击选择')).toBeNull();
    await press('点击重新加载');
    await fill();
    await press('投稿到社区');
    expect(open).toHaveBeenCalledTimes(1);
  });

  test('ignores presses for a moment whenever other options appear', async () => {
    await show(GuardedTagManager, {});
    for (const choice of ['点击选择', '原创', '科学手记']) {
      await waitFor(() => expect(screen.queryByTestId('cover')).toBeNull());
      await press(choice);
      await screen.findByTestId('cover');
    }
  });

  test('uses the last choice, even if the user goes on at once', async () => {
    const handlePublish = jest.fn();
    await show(TagManagerScene, {handlePublish});
    await fill();
    for (const text of ['原创', '转载']) fireEvent.press(screen.getAllByText(text).at(-1)!);
    fireEvent.press(screen.getByLabelText('关闭'));
    await press('私密保存', 500);
    expect([lastToast(), handlePublish.mock.calls]).toEqual(['请先选择必选标签', []]);
  });

  test.each([
    ['repeats the request', 1, undefined, 1],
    ['shows a network error', 2, '网络错误', 0],
  ])('that can’t load whether the user has a class %s', async (_how, times, text, opened) => {
    backend.control.answer({func: 'wexaFetchIsHaveClassSite', error: {code: 1, message: 'refused'}, times});
    await show(TagManagerScene, {});
    await fill();
    await press('交作业到班级');
    expect([lastToast(), jest.mocked(open).mock.calls.length]).toEqual([text, opened]);
  });

  test('needs the tags for every way to publish, and passes them on', async () => {
    const [handlePublish, handleChangeCategory] = [jest.fn(), jest.fn()];
    const column = 'interest_c1_1_海边来信';
    await show(TagManagerScene, {ctrbTags: [column], handlePublish, handleChangeCategory});
    await press('私密保存');
    expect(lastToast()).toBe('请先选择必选标签');
    await fill();
    expect(handleChangeCategory).toHaveBeenLastCalledWith('originalFeed');
    const tags = ['原创', '科学手记', '天文'];
    const plate = (flag: number) => target('plate', '科学手记', '', flag);
    await press('投稿到社区');
    expect(open).toHaveBeenLastCalledWith(
      'SUBMISSION_MANAGER',
      expect.objectContaining({tags, ctrbTags: [plate(1), column]}),
    );
    await press('交作业到班级');
    expect(open).toHaveBeenLastCalledWith(
      'HOMEWORK_SUBMISSION_MANAGER',
      expect.objectContaining({tags, ctrbTags: [plate(0), column], subCategory: 'homework'}),
    );
    await press('私密保存');
    await press('私密保存');
    expect(handlePublish).toHaveBeenCalledTimes(1);
    expect(handlePublish).toHaveBeenCalledWith(
      expect.objectContaining({privacy: true, tags, ctrbTags: [plate(0), column]}),
    );
  });

  test('refuses homework from a student without a class', async () => {
    await signInAs('江一苇');
    await show(TagManagerScene, {});
    await fill();
    await press('交作业到班级');
    expect([lastToast(), jest.mocked(open).mock.calls]).toEqual(['还没有加入班级哦', []]);
  });

  test.each([
    [undefined, 'originalFeed'],
    ['reprintFeed', 'reprintFeed'],
  ])('that was opened with the category %s restores %s when it closes', async (category, restored) => {
    const handleChangeCategory = jest.fn();
    await show(TagManagerScene, {category, operType: 'update', handleChangeCategory});
    await press('点击选择');
    for (const button of [screen.getByText('原创'), screen.getByLabelText('关闭')]) fireEvent.press(button);
    fireEvent.press(screen.getByLabelText('返回'));
    await settle(500);
    expect(handleChangeCategory.mock.calls).toEqual([[restored]]);
  });

  test('offers the tags for teachers for a teacher’s article, whoever edits it', async () => {
    await store.dispatch(fetchUserInfo({userId: idFromName('沈砚秋')}));
    await show(TagManagerScene, {creator: idFromName('沈砚秋')});
    await press('点击选择');
    expect(screen.getByText('教师随笔')).toBeTruthy();
  });
});

describe('the page for the groups of an activity or a notice', () => {
  const PRESETS = [target('plate', '成长习作'), target('classSite', ...CLASS)];
  const activityType = {type: 'leaving_message', label: '短评留言'};

  test.each([
    ['doesn’t preselect the class for a new activity', ActivityConfigurationScene, {activityType}, [PRESETS[0]]],
    ['keeps an edited activity’s class', ActivityConfigurationScene, {activityType, source: 'editActivity'}, PRESETS],
    ['preselects the class for a new notice', NoticeConfigurationScene, {}, PRESETS],
  ])('%s', async (_, Scene: ComponentType<any>, own, ctrbTags) => {
    await signInAs('沈砚秋');
    const handlePublish = jest.fn();
    await show(Scene, {...own, ctrbTags: PRESETS, handlePublish});
    await press('成长习作');
    expect(lastToast()).toBe('不可取消已选择范围');
    await press('完成');
    await press('完成');
    expect(handlePublish.mock.calls).toEqual([[expect.objectContaining({ctrbTags, privacy: false, isGlobal: false})]]);
  });

  test('still selects a renamed class', async () => {
    await signInAs('沈砚秋');
    const ctrbTags = PRESETS.map(tag => `${tag}，从前`);
    const handlePublish = jest.fn();
    await show(NoticeConfigurationScene, {ctrbTags, handlePublish});
    await press(/初中2班/);
    expect(lastToast()).toBe('不可取消已选择范围');
    await press('完成');
    expect(handlePublish.mock.lastCall[0].ctrbTags).toEqual(ctrbTags);
  });

  test('keeps the class of a changed activity, and changes nothing after a refusal', async () => {
    await signInAs('叶知微');
    const id = feedId('征稿：厨房里的秘密');
    await store.dispatch(fetchFeedContent({feedId: id}));
    backend.db.update('Feed', id, {ctrbTags: PRESETS});
    const props = {activityType, ctrbTags: PRESETS, feedId: id, source: 'submissionManager'};
    await show(ActivityConfigurationScene, props);
    await press('全平台');
    backend.control.answer({func: 'wexaUpdateFeedTags', error: {code: 1, message: 'refused'}, times: 1});
    await press('完成');
    expect([lastToast(), jest.mocked(popIfShowing).mock.calls]).toEqual(['投稿失败！', []]);
    await press('完成');
    expect(lastToast()).toBe('投稿成功！');
    expect(backend.db.getOrThrow('Feed', id)).toMatchObject({ctrbTags: PRESETS, isGlobal: true});
  });

  test('publishes nothing without a type or a group', async () => {
    await signInAs('沈砚秋');
    const page = await show(ActivityConfigurationScene, {});
    await press('完成');
    expect(lastToast()).toBe('请选择活动类型');
    page.unmount();
    await show(ActivityConfigurationScene, {activityType});
    await press('完成');
    expect(lastToast()).toBe('必须勾选一项才可以发布哟！');
  });
});

test('an article can be added to a column and removed again; a refused change isn’t shown as done', async () => {
  await signInAs('许多多');
  const own = backend.db
    .find('Feed', {creator: idFromName('许多多')})
    .find(feed => !feed.privacy && feed.article && feed.active === 1)!;
  const func = 'wexaWrapContributeIntoGroups';
  await show(ChooseContributeScene, {feedId: own.objectId});
  expect(screen.getByText('教室第三排')).toBeTruthy();
  backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
  await press('投稿');
  expect([lastToast(), screen.queryByText('已投稿')]).toEqual(['投稿失败', null]);
  await asDoubleTap(async () => {
    await press('投稿');
    await press('已投稿');
  });
  expect([lastToast(), screen.queryByText('已投稿')]).toEqual(['投稿成功', expect.anything()]);
  backend.control.answer({func: 'wexaDeleteContributionByFeedId', error: {code: 1, message: 'refused'}, times: 1});
  await press('已投稿');
  expect([lastToast(), screen.queryByText('已投稿')]).toEqual(['删除投稿失败', expect.anything()]);
  await press('已投稿');
  expect([lastToast(), screen.queryByText('已投稿')]).toEqual(['删除投稿成功', null]);
});

describe('the search for tags', () => {
  const type = async (text: string) => {
    const field = screen.getByPlaceholderText('搜索更多标签');
    fireEvent.changeText(field, text);
    fireEvent(field, 'submitEditing');
    await settle();
  };
  const searches = () =>
    backend.control.calls().flatMap(({func, params}: any) => (func === 'wexaSearchTags' ? [params] : []));

  test('runs separately and page by page in each tab, and passes back the chosen tag', async () => {
    // the search finds only the user's own classes
    const me = [idFromName('林小满')];
    for (const group of backend.db.find('Group', {subType: 'classSite'})) addMembers(backend.db, group, me);
    await show(SearchTagScene, {});
    await press('班级');
    expect([lastToast(), searches()]).toEqual(['请输入关键字', []]);
    await type('初中');
    await press('自动加载更多');
    await press('全部');
    await press('活动');
    await press('班级');
    fireEvent.changeText(screen.getByPlaceholderText('搜索更多标签'), '还没有搜索');
    await press('自动加载更多');
    expect(searches().at(-1).searchKey).toBe('初中');
    const asked = searches().map(({type: kind, page, pagingMode}) => [kind, page, pagingMode]);
    expect(asked).toEqual([
      ['classSite', 0, 'pageLoad'],
      ['classSite', 1, 'pullLoad'],
      [undefined, 0, 'pageLoad'],
      ['activity', 0, 'pageLoad'],
      ['classSite', 0, 'pageLoad'],
      ['classSite', 1, 'pullLoad'],
    ]);
    await press(/^初中$/);
    await press('选择');
    const searchTag = {type: 'classSite', data: expect.objectContaining({from: 'search'})};
    expect(popIfShowing).toHaveBeenCalledWith('s1', {refresh: {searchTag}});
  });

  test('replaces a request for a further page, whose late response is ignored', async () => {
    const me = [idFromName('林小满')];
    for (const group of backend.db.find('Group', {subType: 'classSite'})) addMembers(backend.db, group, me);
    await show(SearchTagScene, {});
    await type('初中');
    await press('班级');
    const arrive = delayResponse(backend, {func: 'wexaSearchTags'});
    await press('自动加载更多');
    await type('高中');
    expect(searches().at(-1)).toMatchObject({searchKey: '高中', page: 0});
    // the list no longer waits for the replaced request
    expect(screen.queryByText('加载中...')).toBeNull();
    const rows = () => screen.getAllByText(/^(初|高)中$/).length;
    const found = rows();
    await arrive();
    expect(rows()).toBe(found);
  });

  test('finds the last searched text, even if an earlier search is still running', async () => {
    await show(SearchTagScene, {});
    const arrive = delayResponse(backend, {func: 'wexaSearchTags'});
    await type('没有这样的');
    await type('没有这样的');
    await type('给家人写一份说明书');
    expect(searches().map(({searchKey}) => searchKey)).toEqual(['没有这样的', '给家人写一份说明书']);
    await arrive();
    expect(screen.getByText('给家人写一份说明书')).toBeTruthy();
  });

  test('loads more of the results that show, even after another search has failed', async () => {
    const me = [idFromName('林小满')];
    for (const group of backend.db.find('Group', {subType: 'classSite'})) addMembers(backend.db, group, me);
    await show(SearchTagScene, {});
    await type('初中');
    await press('班级');
    backend.control.answer({func: 'wexaSearchTags', error: {code: 1, message: 'refused'}, times: 1});
    await type('高中');
    await press('自动加载更多');
    expect(searches().at(-1)).toMatchObject({searchKey: '初中', page: 1});
  });

  test('shows a failure instead of an empty result, and an ended activity can’t be chosen', async () => {
    await show(SearchTagScene, {});
    backend.control.answer({func: 'wexaSearchTags', error: {code: 1, message: 'refused'}, times: 1});
    await type('没有这样的');
    expect(screen.queryByText('抱歉，未找到相关内容')).toBeNull();
    await press('点击重新加载');
    expect(screen.getByText('抱歉，未找到相关内容')).toBeTruthy();
    await type('给家人写一份说明书');
    await press('给家人写一份说明书');
    expect([lastToast(), screen.queryByText('选择')]).toEqual(['作品不符合投稿时间要求', null]);
  });
});
