import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {fetchConfig} from '@/app/services/config';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {join, leave} from '@/backend/groups/members';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/situations/articles';
import {groupId} from '@/backend/situations/groups';
import {holdBack, settle, testBackend} from '@/backend/testBackend';
import {fetchFeedContent} from '@/packages/content/actions';
import {disturb} from '@/packages/content/actions/cutLine.fixture';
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

async function enter(nickname: string) {
  backend = await testBackend();
  store = createAppStore();
  setStore(store);
  const userId = idOf(nickname);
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
/** The system's button; false leaves the press to the router, which closes the page. */
const pressBack = () => mockBackHandlers.findLast(handle => handle()) !== undefined;
const told = () => jest.mocked(showToast).mock.lastCall?.[0]?.text;
const target = (kind: string, name: string, campus?: string, flag = 1) =>
  `${kind}_${groupId(name, campus)}_${flag}_${name}`;

const CLASS = ['初中2班', '纸鹤中学'] as const;
const ARTICLE = feedId('外婆的秤');

beforeEach(async () => {
  jest.clearAllMocks();
  // refusals are expected here, and each is logged
  jest.spyOn(console, 'warn').mockImplementation();
  await enter('林小满');
});

describe('the groups of a public article', () => {
  const COLUMN = 'interest_c1_0_第_0_号信箱';
  const HOMEWORK = 'classSite:homework_k1_0_初中_0_班';
  const PLATE = 'plate_p1_1_诗与书信';

  test('what it had is sent again, public now, with whole names; what was chosen stands before homework', async () => {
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

  test('twelve are the most, the plate among them, and what is fixed stays', async () => {
    const others = Array.from({length: 10}, (_, index) => `interest_c${index}_1_专栏${index}`);
    const props = {ctrbTags: [PLATE, ...others], disableCancelCtrbTags: true};
    const page = await show(SubmissionManagerScene, props);
    await press('专栏3');
    expect(told()).toBe('标签已投稿不可取消');
    await choose('厨房里的秘密');
    await choose('路上的十分钟');
    expect(told()).toBe('标签已达上限');
    fireEvent.press(screen.getByLabelText('取消 厨房里的秘密'));
    await settle();
    const found = {type: 'activity', data: {objectId: 'a9', name: '新来的', canPost: true, from: 'search'}};
    await page.change({searchTag: found});
    expect(screen.getAllByText(/新来的/)).toHaveLength(2);
    // choosing it once more takes it out of the page
    await page.change({searchTag: {...found}});
    expect(screen.queryByText(/新来的/)).toBeNull();
  });

  test.each([
    ['submissionManager', 'wexaUpdateFeedTags', '选择标签投稿失败！', '选择标签投稿成功！'],
    ['publicPublish', 'wexaUpdateFeed', '公开发布文章失败！', /^文章公开发布成功！/],
  ])('%s: a refusal is told and nothing changes, then it works', async (source, func, failure, success) => {
    if (source === 'publicPublish') backend.db.update('Feed', ARTICLE, {privacy: true});
    const {ctrbTags, tags} = backend.db.need('Feed', ARTICLE);
    await store.dispatch(fetchFeedContent({feedId: ARTICLE}));
    await show(SubmissionManagerScene, {source, feedId: ARTICLE, tags, ctrbTags, disableCancelCtrbTags: true});
    await choose('路上的十分钟');
    backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
    await press('完成');
    expect(told()).toBe(failure);
    expect([popIfShowing, open].map(way => jest.mocked(way).mock.calls.length)).toEqual([0, 0]);
    await press('完成');
    expect(told()).toEqual(expect.stringMatching(success));
    const activity = target('activity', '路上的十分钟');
    expect(backend.db.need('Feed', ARTICLE)).toMatchObject({privacy: false, ctrbTags: [...ctrbTags, activity]});
    if (source === 'submissionManager') expect(popIfShowing).toHaveBeenCalledTimes(1);
    else expect(open).toHaveBeenCalledWith('FEED_DETAIL', expect.objectContaining({popActionName: 'MINE'}));
  });

  test.each([
    ['submissionManager', true],
    ['publicPublish', false],
  ])('%s: a class that was left is still chosen: %s', async (source, isChosen) => {
    const ctrbTags = [target('classSite', ...CLASS)];
    const group = backend.db.need('Group', groupId(...CLASS));
    leave(backend.db, group, idOf('林小满'));
    await show(SubmissionManagerScene, {source, feedId: ARTICLE, ctrbTags});
    expect(Boolean(screen.queryByLabelText(/^取消 .*初中2班/))).toBe(isChosen);
  });

  test('a column that was renamed since is chosen under its present name', async () => {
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
  ])('%s: a contest that ended meanwhile is told', async (source, words, failCallback) => {
    if (source === 'publicPublish') backend.db.update('Feed', ARTICLE, {privacy: true});
    const {ctrbTags, tags} = backend.db.need('Feed', ARTICLE);
    await show(SubmissionManagerScene, {source, feedId: ARTICLE, tags, ctrbTags, failCallback});
    await choose('路上的十分钟');
    backend.db.update('Group', groupId('路上的十分钟'), {status: 'expired'});
    await press('完成');
    expect(told()).toBe(words);
  });

  test('what could not be loaded says so and loads again', async () => {
    backend.control.answer({func: 'wexaGetRecommendTags_v3_3', error: {code: 1, message: 'refused'}, times: 1});
    await show(SubmissionManagerScene, {});
    await press('点击重新加载');
    expect(screen.getByText('#厨房里的秘密')).toBeTruthy();
    expect(screen.queryByText('点击重新加载')).toBeNull();
  });
});

test.each<[string, string, ComponentType<any>, string, object]>([
  ['投稿管理', '林小满', SubmissionManagerScene, '外婆的秤', {source: 'submissionManager'}],
  ['标签, where an editor decides', '裴远山', SubmissionManagerScene, '外婆的秤', {source: 'submissionManager'}],
  ['公开发布', '林小满', SubmissionManagerScene, '被窝里的灯', {source: 'publicPublish'}],
  ['the scope of a notice', '沈砚秋', NoticeConfigurationScene, '周五的作文课改在图书馆', {}],
  ['the scope of an activity', '叶知微', ActivityConfigurationScene, '征稿：厨房里的秘密', {activityType: {type: 'x'}}],
])('%s leaves a text where it came while the page was open', async (_page, who, Scene, title, own) => {
  await enter(who);
  const id = feedId(title);
  const taken = (flag: number) => target('interest', '海边来信', undefined, flag);
  const [known, withdrawn] = [target('plate', '成长习作'), target('activity', '路上的十分钟')];
  backend.db.update('Feed', id, {ctrbTags: [known, withdrawn], tags: ['从前']});
  await store.dispatch(fetchFeedContent({feedId: id}));
  const {ctrbTags, tags, privacy} = backend.db.need('Feed', id);
  const props = {source: 'submissionManager', feedId: id, tags, ctrbTags, disableCancelCtrbTags: true, ...own};
  await show(Scene, props);
  backend.db.update('Feed', id, {ctrbTags: [`${known}，改了名`, taken(privacy ? 0 : 1)], tags: ['现在']});
  await press('完成');
  expect(told()).toMatch(/成功/);
  const sent = {ctrbTags: [known, taken(1)], tags: ['现在'], privacy: false};
  expect(backend.db.need('Feed', id)).toMatchObject(sent);
  const {ctrbTags: held} = feedById(store.getState() as any, id);
  expect(held).toEqual(sent.ctrbTags);
});

test('a column that was chosen, sent without an answer and taken back doesn’t get the article', async () => {
  const {ctrbTags} = backend.db.need('Feed', ARTICLE);
  await show(SubmissionManagerScene, {source: 'submissionManager', feedId: ARTICLE, ctrbTags});
  await choose('路上的十分钟');
  disturb(backend, 'wexaUpdateFeedTags', 'not answered');
  await press('完成');
  expect([told(), backend.db.need('Feed', ARTICLE).ctrbTags.length]).toEqual([
    '选择标签投稿失败！',
    ctrbTags.length + 1,
  ]);
  fireEvent.press(screen.getByLabelText('取消 路上的十分钟'));
  await press('完成');
  expect(backend.db.need('Feed', ARTICLE).ctrbTags).toEqual(ctrbTags);
});

describe('homework', () => {
  const PLATE = 'plate_p1_0_成长习作';

  test('a class brings its corpora and takes them along; the dialog comes only after a success', async () => {
    const handlePublish = jest.fn();
    const props = {tags: ['随笔'], ctrbTags: [PLATE], subCategory: 'homework', handlePublish};
    await show(HomeworkSubmissionManagerScene, props);
    await press('完成');
    expect(told()).toBe('请选择班级或命题作业集哦');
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

  test('the class from which somebody writes is chosen already, with its corpora, whatever it was called', async () => {
    const ctrbTags = [target('classSite', ...CLASS).replace(/[^_]*$/, '初中1班')];
    await show(HomeworkSubmissionManagerScene, {ctrbTags});
    expect(screen.getByLabelText(`取消 ${CLASS[0]}`)).toBeTruthy();
    expect(screen.getByText('命题作文集（我班级的命题作文）')).toBeTruthy();
  });

  test('a class that he has left isn’t chosen any more', async () => {
    const handlePublish = jest.fn();
    const others = target('classSite', '高中1班', '纸鹤中学');
    await show(HomeworkSubmissionManagerScene, {ctrbTags: [others, PLATE], subCategory: 'homework', handlePublish});
    expect(screen.queryByText('高中1班')).toBeNull();
    await press('完成');
    expect([told(), handlePublish.mock.calls]).toEqual(['请选择班级或命题作业集哦', []]);
  });
});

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
])('the page of %s can’t be left while its publish runs', async (_what, Scene, own, submit) => {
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

describe('the required tags', () => {
  test('are asked for again when the start of the application lacked them', async () => {
    store = createAppStore();
    await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idOf('林小满'))}));
    backend.control.answer({func: 'wexaFetchHomePageConfig', error: {code: 1, message: 'refused'}, times: 1});
    await show(TagManagerScene, {});
    expect(screen.queryByText('点击选择')).toBeNull();
    await press('点击重新加载');
    await fill();
    await press('投稿到社区');
    expect(open).toHaveBeenCalledTimes(1);
  });

  test('count as they were chosen last, however soon one goes on', async () => {
    const handlePublish = jest.fn();
    await show(TagManagerScene, {handlePublish});
    await fill();
    for (const text of ['原创', '转载']) fireEvent.press(screen.getAllByText(text).at(-1)!);
    fireEvent.press(screen.getByLabelText('关闭'));
    await press('私密保存', 500);
    expect([told(), handlePublish.mock.calls]).toEqual(['请先选择必选标签', []]);
  });

  test.each([
    ['is asked again', 1, undefined, 1],
    ['isn’t taken for a no', 2, '网络错误', 0],
  ])('a question about the class that failed %s', async (_how, times, text, opened) => {
    backend.control.answer({func: 'wexaFetchIsHaveClassSite', error: {code: 1, message: 'refused'}, times});
    await show(TagManagerScene, {});
    await fill();
    await press('交作业到班级');
    expect([told(), jest.mocked(open).mock.calls.length]).toEqual([text, opened]);
  });

  test('no way is open without them; then each leads on with what was chosen', async () => {
    const [handlePublish, handleChangeCategory] = [jest.fn(), jest.fn()];
    const column = 'interest_c1_1_海边来信';
    await show(TagManagerScene, {ctrbTags: [column], handlePublish, handleChangeCategory});
    await press('私密保存');
    expect(told()).toBe('请先选择必选标签');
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

  test('who belongs to no class hands in nothing', async () => {
    await enter('江一苇');
    await show(TagManagerScene, {});
    await fill();
    await press('交作业到班级');
    expect([told(), jest.mocked(open).mock.calls]).toEqual(['还没有加入班级哦', []]);
  });

  test.each([
    [undefined, 'originalFeed'],
    ['reprintFeed', 'reprintFeed'],
  ])('leaving gives an article of the category %s back its own', async (category, restored) => {
    const handleChangeCategory = jest.fn();
    await show(TagManagerScene, {category, operType: 'update', handleChangeCategory});
    await press('点击选择');
    for (const button of [screen.getByText('原创'), screen.getByLabelText('关闭')]) fireEvent.press(button);
    fireEvent.press(screen.getByLabelText('返回'));
    await settle(500);
    expect(handleChangeCategory.mock.calls).toEqual([[restored]]);
  });

  test("a teacher's article keeps the tags of teachers, whoever edits it", async () => {
    await store.dispatch(fetchUserInfo({userId: idOf('沈砚秋')}));
    await show(TagManagerScene, {creator: idOf('沈砚秋')});
    await press('点击选择');
    expect(screen.getByText('教师随笔')).toBeTruthy();
  });
});

describe('where an activity or a notice shows', () => {
  const PRESETS = [target('plate', '成长习作'), target('classSite', ...CLASS)];
  const activityType = {type: 'leaving_message', label: '短评留言'};

  test.each([
    ['a new activity leaves its class', ActivityConfigurationScene, {activityType}, [PRESETS[0]]],
    ['an edited one stays there', ActivityConfigurationScene, {activityType, source: 'editActivity'}, PRESETS],
    ['a new notice stays there', NoticeConfigurationScene, {}, PRESETS],
  ])('%s', async (_, Scene: ComponentType<any>, own, ctrbTags) => {
    await enter('沈砚秋');
    const handlePublish = jest.fn();
    await show(Scene, {...own, ctrbTags: PRESETS, handlePublish});
    await press('成长习作');
    expect(told()).toBe('不可取消已选择范围');
    await press('完成');
    await press('完成');
    expect(handlePublish.mock.calls).toEqual([[expect.objectContaining({ctrbTags, privacy: false, isGlobal: false})]]);
  });

  test('a class that got another name is still the same', async () => {
    await enter('沈砚秋');
    const ctrbTags = PRESETS.map(tag => `${tag}，从前`);
    const handlePublish = jest.fn();
    await show(NoticeConfigurationScene, {ctrbTags, handlePublish});
    await press(/初中2班/);
    expect(told()).toBe('不可取消已选择范围');
    await press('完成');
    expect(handlePublish.mock.lastCall[0].ctrbTags).toEqual(ctrbTags);
  });

  test('an activity that is changed keeps its class; a refusal leaves everything as it was', async () => {
    await enter('叶知微');
    const id = feedId('征稿：厨房里的秘密');
    await store.dispatch(fetchFeedContent({feedId: id}));
    backend.db.update('Feed', id, {ctrbTags: PRESETS});
    const props = {activityType, ctrbTags: PRESETS, feedId: id, source: 'submissionManager'};
    await show(ActivityConfigurationScene, props);
    await press('全平台');
    backend.control.answer({func: 'wexaUpdateFeedTags', error: {code: 1, message: 'refused'}, times: 1});
    await press('完成');
    expect([told(), jest.mocked(popIfShowing).mock.calls]).toEqual(['投稿失败！', []]);
    await press('完成');
    expect(told()).toBe('投稿成功！');
    expect(backend.db.need('Feed', id)).toMatchObject({ctrbTags: PRESETS, isGlobal: true});
  });

  test('without a type or a place nothing goes out', async () => {
    await enter('沈砚秋');
    const page = await show(ActivityConfigurationScene, {});
    await press('完成');
    expect(told()).toBe('请选择活动类型');
    page.unmount();
    await show(ActivityConfigurationScene, {activityType});
    await press('完成');
    expect(told()).toBe('必须勾选一项才可以发布哟！');
  });
});

test('a column takes an article and gives it back; a refusal shows nothing as done', async () => {
  await enter('许多多');
  const own = backend.db
    .find('Feed', {creator: idOf('许多多')})
    .find(feed => !feed.privacy && feed.article && feed.active === 1)!;
  const func = 'wexaWrapContributeIntoGroups';
  await show(ChooseContributeScene, {feedId: own.objectId});
  expect(screen.getByText('教室第三排')).toBeTruthy();
  backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
  await press('投稿');
  expect([told(), screen.queryByText('已投稿')]).toEqual(['投稿失败', null]);
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  await press('投稿');
  // the second of two quick taps
  await press('已投稿');
  expect([told(), screen.queryByText('已投稿')]).toEqual(['投稿成功', expect.anything()]);
  clock.mockRestore();
  await settle(400);
  backend.control.answer({func: 'wexaDeleteContributionByFeedId', error: {code: 1, message: 'refused'}, times: 1});
  await press('已投稿');
  expect([told(), screen.queryByText('已投稿')]).toEqual(['删除投稿失败', expect.anything()]);
  await press('已投稿');
  expect([told(), screen.queryByText('已投稿')]).toEqual(['删除投稿成功', null]);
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

  test('a tab searches for itself, page after page, and a choice goes back', async () => {
    // only the own classes are found
    const me = [idOf('林小满')];
    for (const group of backend.db.find('Group', {subType: 'classSite'})) join(backend.db, group, me);
    await show(SearchTagScene, {});
    await press('班级');
    expect([told(), searches()]).toEqual(['请输入关键字', []]);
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

  test('a new search takes the place of a further page, which comes too late', async () => {
    const me = [idOf('林小满')];
    for (const group of backend.db.find('Group', {subType: 'classSite'})) join(backend.db, group, me);
    await show(SearchTagScene, {});
    await type('初中');
    await press('班级');
    const arrive = holdBack(backend, {func: 'wexaSearchTags'});
    await press('自动加载更多');
    await type('高中');
    expect(searches().at(-1)).toMatchObject({searchKey: '高中', page: 0});
    // the list waits no longer for the page that was given up
    expect(screen.queryByText('加载中...')).toBeNull();
    const rows = () => screen.getAllByText(/^(初|高)中$/).length;
    const found = rows();
    await arrive();
    expect(rows()).toBe(found);
  });

  test('nothing found is not the same as no answer, and an activity that has ended takes nothing', async () => {
    await show(SearchTagScene, {});
    backend.control.answer({func: 'wexaSearchTags', error: {code: 1, message: 'refused'}, times: 1});
    await type('没有这样的');
    expect(screen.queryByText('抱歉，未找到相关内容')).toBeNull();
    await press('点击重新加载');
    expect(screen.getByText('抱歉，未找到相关内容')).toBeTruthy();
    await type('给家人写一份说明书');
    await press('给家人写一份说明书');
    expect([told(), screen.queryByText('选择')]).toEqual(['作品不符合投稿时间要求', null]);
  });
});
