import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {hideSheet, showDialog, showSheet} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {currentScene, open, pop} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {copyFailureSignal} from '@/packages/common/outcome';
import {addFeedFav} from '@/packages/content/actions/feedFavourites';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {passAllThrough, renderRows} from '../cells.fixture';
import * as titles from '../parts/TitleView';
import ArticleCell from './ArticleCell';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  currentScene: jest.fn(),
  useScene: () => ({isShowing: () => true}),
}));
jest.mock('@/packages/content/model/feed/selectors', () => ({
  ...jest.requireActual('@/packages/content/model/feed/selectors'),
  feedDraftDetailInfoById: jest.fn(),
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({
  showDialog: jest.fn(),
  showSheet: jest.fn(),
  hideSheet: jest.fn(),
}));

const opened = open as unknown as jest.Mock;
const author = {id: 'u1', nickname: '林小满', avatar: 'https://example.org/a.png', gender: 0};
const feed = {id: 'a1', title: '雨后的操场', active: 1, category: 'originalFeed', readCount: -3, reviewCount: 2};

beforeEach(() => jest.clearAllMocks());

test('a press opens the article or its author’s profile, with the attribution code of the list', async () => {
  await renderRows([{feed, creator: author}]);
  fireEvent.press(screen.getByText('雨后的操场'));
  fireEvent.press(screen.getByText('林小满'));
  expect(opened.mock.calls).toEqual([
    ['FEED_DETAIL', {feedType: 'article', feedId: 'a1', from: '2-3-me'}],
    ['PERSONAL_PROFILE', {userId: 'u1', from: '2-0-me'}],
  ]);
});

test('articles of a school have a large title, and the last one has no divider', () => {
  const row = (isLastRow: boolean) => <ArticleCell feed={feed} passedProps={{index: 0, isLastRow}} />;
  const {rerender} = render(row(false));
  const lines = () => screen.UNSAFE_queryAllByType(Divider).length + screen.UNSAFE_queryAllByType(RightDivider).length;
  expect(StyleSheet.flatten(screen.getByText('雨后的操场').props.style).fontSize).toBe(19);
  expect(lines()).toBeGreaterThan(0);
  rerender(row(true));
  expect(lines()).toBe(0);
});

test('in an audit, the author’s picture opens the profile, but the name doesn’t', async () => {
  await renderRows([{feed, creator: author}], {location: ListViewLocations.AUDIT_FEED_LIST});
  fireEvent.press(screen.getByText('林小满'));
  expect(opened).not.toHaveBeenCalled();
  fireEvent.press(screen.getByLabelText('头像'));
  expect(opened.mock.calls).toEqual([['PERSONAL_PROFILE', expect.objectContaining({userId: 'u1'})]]);
});

test('an anonymous author is neither named nor linked', async () => {
  await renderRows([{feed: {...feed, anonymousFlag: true}, creator: author}]);
  expect(screen.queryByText('林小满')).toBeNull();
  fireEvent.press(screen.getByText('匿名用户'));
  fireEvent.press(screen.getByLabelText('头像'));
  expect(opened.mock.calls.filter(([scene]) => scene !== 'FEED_DETAIL')).toEqual([]);
});

test('an audit names the contributor, unless that is the anonymous author', async () => {
  const row = {feed: {...feed, anonymousFlag: true}, creator: author, status: {id: 's1'}};
  const rows = [
    {...row, contributor: author},
    {...row, contributor: {id: 'u2', nickname: '陆听潮'}},
  ];
  const audit = {location: ListViewLocations.AUDIT_FEED_LIST, listCellProps: {itemType: 'itemType'}};
  await renderRows(rows, audit, {itemType: 'approving'});
  expect(screen.queryByText(/林小满/)).toBeNull();
  expect(screen.getByText('投稿人: 匿名用户(作者)')).toBeTruthy();
  expect(screen.getByText('投稿人: 陆听潮')).toBeTruthy();
});

test('an article that is being approved can’t be decided on again', async () => {
  let fail = () => {};
  const approveApply = ({onFailed}: {onFailed: () => void}) =>
    new Promise<void>(resolve => {
      fail = () => {
        onFailed();
        resolve();
      };
    });
  const audit = {
    location: ListViewLocations.AUDIT_FEED_LIST,
    listCellProps: {itemType: 'itemType'},
    listCellOpers: passAllThrough({approveApply}),
  };
  await renderRows([{feed, status: {id: 's1'}}], audit, {itemType: 'approving', approveApply});
  const press = () => fireEvent.press(screen.getByText('审核'));
  press();
  act(() => void opened.mock.lastCall?.[1].operations[0].event());
  press();
  expect(opened).toHaveBeenCalledTimes(1);
  await act(async () => fail());
  press();
  expect(opened).toHaveBeenCalledTimes(2);
});

test('a row may be the article itself; a deleted article is marked and keeps its counts', async () => {
  await renderRows([{...feed, active: 2, totalCommentCount: '4'}]);
  for (const text of ['雨后的操场', '已删除', '6']) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByText('0')).toHaveLength(2);
});

test('when one article changes, the other rows don’t re-render', async () => {
  const drawn = jest.spyOn(titles, 'TitleView');
  const rows = ['a', 'b', 'c'].map(id => ({feed: {...feed, id, title: id}, creator: author}));
  const {update} = await renderRows(rows);
  expect(drawn).toHaveBeenCalledTimes(3);
  drawn.mockClear();
  update(rows.map(row => (row.feed.id === 'b' ? {...row, feed: {...row.feed, title: 'B'}} : row)));
  expect(drawn.mock.calls.map(([{title}]) => title)).toEqual(['B']);
});

const answers: [string, (params: any) => Promise<unknown>, unknown[]][] = [
  ['done', async ({onSuccess}) => onSuccess({}), [{text: '取消收藏成功', type: 'success'}]],
  ['failed', async ({onFailed}) => onFailed({code: 1}), [{text: '取消收藏失败'}]],
  ['refused', async () => undefined, []],
];

test.each(answers)(
  'removing a favourite shows a toast, unless the backend refuses: %s',
  async (_how, answer, toasts) => {
    const deleteFeedFav = copyFailureSignal(addFeedFav, jest.fn(answer));
    const sheet = {actionSheetOptions: ['取消收藏', '取消'], listCellOpers: {deleteFeedFav: 'deleteFeedFav'}};
    await renderRows([{feed, creator: author, activeUserId: 'me'}], sheet, {deleteFeedFav});
    fireEvent(screen.getByText('雨后的操场'), 'longPress');
    opened.mock.calls[0][1].operations[0].event();
    expect(deleteFeedFav).not.toHaveBeenCalled();
    await act(async () => (showDialog as jest.Mock).mock.calls[0][0].onConfirm());
    expect(deleteFeedFav.mock.calls[0][0]).toMatchObject({feedId: 'a1', userId: 'me'});
    expect((showToast as jest.Mock).mock.calls.map(([toast]) => toast).filter(({text}) => text)).toEqual(toasts);
  },
);

const toastTexts = () => (showToast as jest.Mock).mock.calls.map(([toast]) => toast?.text).filter(Boolean);
const question = () => (showDialog as jest.Mock).mock.calls.at(-1)?.[0];
const sheet = () => opened.mock.calls.find(([scene]) => scene === 'ACTION_SHEET')![1].operations;
const succeed = () => jest.fn(async ({onSuccess}: any) => onSuccess({}));

describe('deleting a private article removes', () => {
  test.each([
    ['everything', {}, 'destroyFeed', {feedId: 'a1', creatorId: 'u1'}, '彻底删除成功'],
    ['only the text if it has comments', {commentCount: 1}, 'deleteFeed', {feedId: 'a1', active: 2}, '删除成功'],
    ['only the text if groups contain it', {postedGroups: ['g']}, 'deleteFeed', {feedId: 'a1', active: 2}, '删除成功'],
    ['only the text of homework', {homeworkOwners: ['g']}, 'deleteFeed', {feedId: 'a1', active: 2}, '删除成功'],
    ['nothing if the text is already deleted', {active: 2}, '', {}, '如需彻底删除 请联系管理员'],
  ])('%s', async (_how, fields, name, params, toast) => {
    const operations: Record<string, jest.Mock> = {deleteFeed: succeed(), destroyFeed: succeed()};
    const asked = {...operations, fetchFeedUsage: jest.fn(async () => ({}))};
    const config = {location: ListViewLocations.MY_PRIVACY_ARTICLE, listCellOpers: passAllThrough(asked)};
    await renderRows([{feed: {...feed, reviewCount: 0, ...fields}, creator: author}], config, asked);
    fireEvent(screen.getAllByText('0')[0], 'longPress');
    expect(sheet().map(({text}: {text: string}) => text)).toEqual(['删除文章']);
    sheet()[0].event();
    await act(async () => question()?.onConfirm());
    const called = Object.entries(operations).flatMap(([each, {mock}]) => mock.calls.map(([first]) => [each, first]));
    expect(called).toEqual(name ? [[name, expect.objectContaining(params)]] : []);
    expect(toastTexts()).toEqual([toast]);
  });

  test('only the text if it was reviewed since the list was loaded', async () => {
    const operations = {deleteFeed: succeed(), destroyFeed: succeed(), fetchFeedUsage: async () => ({reviewCount: 1})};
    const config = {location: ListViewLocations.MY_PRIVACY_ARTICLE, listCellOpers: passAllThrough(operations)};
    await renderRows([{feed: {...feed, reviewCount: 0}, creator: author}], config, operations);
    fireEvent(screen.getAllByText('0')[0], 'longPress');
    sheet()[0].event();
    for (const _ of ['for good', 'the text alone']) await act(async () => question()?.onConfirm());
    expect([operations.destroyFeed.mock.calls.length, toastTexts()]).toEqual([0, ['删除成功']]);
  });

  test('nothing if another page has opened during the check', async () => {
    const fetchFeedUsage = async () => {
      jest.mocked(currentScene).mockReturnValueOnce({key: 'FEED_DETAIL', id: 'other'});
      return {reviewCount: 1};
    };
    const operations = {deleteFeed: succeed(), destroyFeed: succeed(), fetchFeedUsage};
    const config = {location: ListViewLocations.MY_PRIVACY_ARTICLE, listCellOpers: passAllThrough(operations)};
    await renderRows([{feed: {...feed, reviewCount: 0}, creator: author}], config, operations);
    fireEvent(screen.getAllByText('0')[0], 'longPress');
    sheet()[0].event();
    await act(async () => question()?.onConfirm());
    expect([jest.mocked(showDialog).mock.calls.length, toastTexts()]).toEqual([1, ['删除失败']]);
  });
});

describe('a draft', () => {
  const remoteDraft = {draftId: 'd', title: '暂无标题', content: '', updatedAt: 1};
  const draft = {draftId: 'd', draftType: 'feed', feedId: 'd', title: '海边', content: '<p>潮水</p>', tags: ['b']};
  const press = async (row: object, operations: Record<string, jest.Mock> = {}) => {
    const config = {
      location: ListViewLocations.DRAFT_BOX,
      listCellOpers: passAllThrough(operations),
      listCellProps: {tags: 'tags'},
    };
    // the cell reads a draft with two versions from the store before opening it: let the store return the row's values
    setStore({dispatch: async () => undefined, getState: () => ({user: {}})} as any);
    jest.mocked(feedDraftDetailInfoById).mockReturnValue(row as any);
    await renderRows([row], config, {...operations, tags: ['a', 'b']});
    await act(async () => fireEvent.press(screen.getByText(/字数/)));
  };

  test('opens in the editor that is already open', async () => {
    const onSwitchDraft = jest.fn();
    await press(draft, {onSwitchDraft});
    expect(opened).not.toHaveBeenCalled();
    expect((pop as jest.Mock).mock.invocationCallOrder[0]).toBeLessThan(onSwitchDraft.mock.invocationCallOrder[0]);
    expect(onSwitchDraft.mock.calls[0][0]).toMatchObject({parentId: 'd', defaultTitle: '海边', tags: ['b', 'a']});
  });

  test.each([
    ['the device’s', true, '海边'],
    ['the backend’s, which has no text yet', false, ''],
  ])('with two versions opens as the chosen one: %s', async (_which, isChooseLocal, defaultTitle) => {
    const resolveConflictDraft = jest.fn();
    await press({...draft, hasRemoteDraft: true, remoteDraft}, {resolveConflictDraft});
    question()[isChooseLocal ? 'onConfirm' : 'onCancel']();
    expect(resolveConflictDraft).toHaveBeenCalledWith({draftId: 'd', isChooseLocal});
    expect(opened).toHaveBeenCalledWith('PUBLISH_ARTICLE', expect.objectContaining({isDraft: true, defaultTitle}));
  });

  test.each([
    ['in the editor below', {onSwitchDraft: jest.fn()}],
    ['in a new editor', {}],
  ])('doesn’t open %s after the user has left the list', async (_where, operations) => {
    jest.mocked(currentScene).mockReturnValue({key: 'GENERAL_LIST_VIEW', id: 'list'});
    const resolveConflictDraft = jest.fn(async () => {
      jest.mocked(currentScene).mockReturnValue({key: 'PUBLISH_ARTICLE', id: 'editor'});
    });
    await press({...draft, hasRemoteDraft: true, remoteDraft}, {...operations, resolveConflictDraft});
    await act(async () => question().onCancel());
    jest.mocked(currentScene).mockReset();
    for (const goOn of [pop, open, ...Object.values(operations)]) expect(goOn).not.toHaveBeenCalled();
  });

  test('of a review opens the article that it is about', async () => {
    await press({...draft, draftId: 'r', draftType: 'review', feedId: 'a1'});
    expect(opened.mock.calls).toEqual([['FEED_DETAIL', {feedType: 'article', feedId: 'a1'}]]);
  });
});

test.each([
  ['accepted', {}, succeed(), '提交成功'],
  ['refused by the backend', {}, jest.fn(async ({onFailed}) => onFailed({})), '提交失败'],
  ['not sent if it announces an activity', {category: 'activityFeed'}, succeed(), '该类型文章不可提交'],
])('a toast shows the result of handing in an article: %s', async (_how, fields, submitHomeworkToClassSite, toast) => {
  const operations = {submitHomeworkToClassSite};
  const config = {
    location: ListViewLocations.SUBMIT_CLASS_WORK,
    listCellOpers: passAllThrough(operations),
    listCellProps: {groupId: 'groupId'},
  };
  const row = {feed: {...feed, homeworkOwners: ['another'], ...fields}};
  await renderRows([row], config, {...operations, groupId: 'class'});
  await act(async () => fireEvent.press(screen.getByText('提交')));
  expect(toastTexts()).toEqual([toast]);
  expect(opened).not.toHaveBeenCalled();
  if (toast === '提交成功')
    expect(submitHomeworkToClassSite.mock.calls[0][0]).toMatchObject({groupId: 'class', feedId: 'a1'});
});

test('a search highlights its text, whatever the case', async () => {
  const config = {location: ListViewLocations.SEARCH_LIBRARY_CELL, listCellProps: {searchKey: 'searchKey'}};
  await renderRows([{feed, creator: {...author, nickname: 'xA.by'}}], config, {searchKey: 'a\\.b'});
  expect(StyleSheet.flatten(screen.getByText('A.b').props.style).color).toBe(Colors.mainColor);
});

test('an article of a ranking opens with its author’s public data, without phone or token', async () => {
  const creator = {...author, type: 'student', phone: '13800000000', token: 'secret'};
  const config = {location: ListViewLocations.ARTICLE_RANKING, listCellProps: {hiddenStatus: 'hiddenStatus'}};
  await renderRows([{feed, creator}], config, {hiddenStatus: true});
  fireEvent.press(screen.getByText('雨后的操场'));
  expect(opened.mock.calls[0][1]).toMatchObject({feedId: 'a1', creatorId: 'u1', nickname: '林小满'});
  expect(JSON.stringify(opened.mock.calls)).not.toMatch(/secret|138/);
});

describe('an article of a group', () => {
  const groupPage = {
    group: {id: 'g', subType: 'interest', abstUser: 'gu'},
    groupId: 'g',
    isGroupAdmin: true,
    type: 'GROUP_ORIGINAL',
  };
  const recommended = {metadata: {statusType: 'postGroupFeed,postIntoGroupRecomendation', recommendMsg: '读一读'}};
  const longPress = async (
    location: string,
    row: object,
    passed: object = {},
    operations: Record<string, jest.Mock> = {},
  ) => {
    const listProps = {...groupPage, ...passed};
    const actionSheetOptions = ['推荐该文章', '删除', '取消'];
    const config = {
      location,
      actionSheetOptions,
      listCellOpers: passAllThrough(operations),
      listCellProps: passAllThrough(listProps),
    };
    await renderRows([{feed, creator: author, ...row}], config, {...operations, ...listProps});
    fireEvent(screen.getByText('雨后的操场'), 'longPress');
  };
  const {GROUP_DETAIL_ESSENCE, GROUP_PERSON_ARTICLE, GROUP_DETAIL_NEW_RELEASE} = ListViewLocations;

  test.each([
    [GROUP_DETAIL_ESSENCE, {}, {}, '置顶文章 推荐文章 移除该文章'],
    [GROUP_DETAIL_ESSENCE, {isSticked: true, ...recommended}, {}, '取消置顶 修改推荐语 取消推荐 移除该文章'],
    [GROUP_DETAIL_ESSENCE, {isSticked: true}, {type: 'GROUP_RECOMMENDATION'}, '修改推荐语 取消推荐 移除该文章'],
    [GROUP_PERSON_ARTICLE, {isSticked: true}, {isGroupAdmin: false, isGroupOwner: true}, '取消置顶 移除该文章'],
  ])('in %s offers managers the menu entries that fit its state: %j %j', async (location, row, passed, entries) => {
    await longPress(location, row, passed);
    expect(
      sheet()
        .map(({text}: {text: string}) => text)
        .join(' '),
    ).toBe(entries);
  });

  test.each([GROUP_DETAIL_ESSENCE, GROUP_PERSON_ARTICLE])('in %s has no action sheet for readers', async location => {
    await longPress(location, {penName: '笔名'}, {isGroupAdmin: false});
    expect(opened).not.toHaveBeenCalled();
    expect(screen.getByText('林小满')).toBeTruthy();
  });

  test.each([
    [{code: 0}, ['RECOMMEND_FORM'], []],
    [{code: 2, msg: '本周已推荐过'}, [], ['本周已推荐过']],
    [new Error('no network'), [], []],
    [{code: 0, hasGone: true}, [], []],
  ])('opens the recommendation form only if the backend allows it', async (answer, scenes, toasts) => {
    const checkFeedIsRecommendedIntoGroup = jest.fn(async () => {
      if ('hasGone' in answer) jest.mocked(currentScene).mockReturnValueOnce({key: 'HOME', id: 's2'});
      if (answer instanceof Error) throw answer;
      return answer;
    });
    await longPress(GROUP_DETAIL_NEW_RELEASE, {penName: '笔名'}, {}, {checkFeedIsRecommendedIntoGroup});
    expect(screen.getByText('笔名')).toBeTruthy();
    const [entry] = sheet();
    opened.mockClear();
    await act(async () => entry.event());
    expect(opened.mock.calls.map(([scene]) => scene)).toEqual(scenes);
    expect(toastTexts()).toEqual(toasts);
  });

  test('the page is covered until the recommendation form opens, so that the form is not for another article', async () => {
    let allow = (_answer: object) => {};
    const answer = new Promise<object>(resolve => {
      allow = resolve;
    });
    await longPress(GROUP_DETAIL_NEW_RELEASE, {}, {}, {checkFeedIsRecommendedIntoGroup: jest.fn(() => answer)});
    await act(async () => void sheet()[0].event());
    expect([jest.mocked(showSheet).mock.calls.length, jest.mocked(hideSheet).mock.calls.length]).toEqual([1, 0]);
    await act(async () => allow({code: 0}));
    expect([jest.mocked(hideSheet).mock.calls.length, opened.mock.lastCall![0]]).toEqual([1, 'RECOMMEND_FORM']);
  });

  test.each([
    ['already recommended', async ({onSuccess}: any) => onSuccess({code: 1}), ['推荐成功']],
    ['failed', async ({onFailed}: any) => onFailed({code: 1}), []],
  ])('is recommended without a form if the group is a class: %s', async (_how, answer, toasts) => {
    const contributionIntoRecommendation = jest.fn(answer);
    const group = {...groupPage.group, subType: 'classSite'};
    await longPress(GROUP_DETAIL_NEW_RELEASE, {}, {group}, {contributionIntoRecommendation});
    await act(async () => sheet()[0].event());
    expect(contributionIntoRecommendation.mock.calls[0][0]).toMatchObject({feedId: 'a1', groupId: 'g', abstUser: 'gu'});
    expect(toastTexts()).toEqual(toasts);
  });
});
