import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {open} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import {settle} from '@/backend/testBackend.fixture';
import {groupNotificationTypes} from '@/packages/messaging/MessengerConstants';
import type {ConversationRow} from '@/packages/messaging/selectors/conversations';
import {NotificationIndexView} from '../NotificationIndexView';
import {groupConvsByGroupId} from './groupConvsByGroupId';
import {type DetailProps, SocialNotifyDetailView} from './SocialNotifyDetailView';
import {SocialNotifyListView} from './SocialNotifyListView';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  setStatusBar: jest.fn(),
  useIsClosed: () => false,
  useIsShowing: () => true,
}));
jest.mock('@/app/services/chats', () => ({markReadSoon: (markRead: () => void) => markRead(), cancelMarkRead() {}}));
jest.mock('@/app/router/PressGuard', () => ({blockPresses: jest.fn()}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));

const opened = open as unknown as jest.Mock;

const row = (id: string, groupId: string, unreadCount: number, updatedAt: string) =>
  ({conv: {id, unreadCount, updatedAt, attributes: {groupId}}, otherUserList: []}) as unknown as ConversationRow;

test('each group is listed once, with the unread count of all its conversations, latest first', () => {
  const convList = [
    row('a', 'class', 2, 'Wed, 04 Mar 2026 10:00:00 GMT'),
    row('b', 'column', 0, 'Thu, 05 Mar 2026 11:00:00 GMT'),
    row('c', 'class', 3, 'Fri, 06 Mar 2026 09:00:00 GMT'),
  ];
  const groups = groupConvsByGroupId({convList});
  expect(groups.groupIds).toEqual(['class', 'column']);
  expect(groups.itemByGroupId.class).toMatchObject({convs: ['a', 'c'], totalUnreadCount: 5});
  expect(groupConvsByGroupId({convList})).toBe(groups);
});

test('the notices of a deleted group are marked as read', async () => {
  const given = {
    ...groupConvsByGroupId({convList: [row('a', 'gone', 2, ''), row('b', 'class', 1, ''), row('c', 'held', 1, '')]}),
    groupsById: {gone: {}, class: {}, held: {id: 'held', name: '海边'}},
    fetchGroupsByIdList: jest.fn(async () => ({groupInfos: [{id: 'class'}]})),
    enterConversation: jest.fn(),
    leaveConversation: jest.fn(),
  };
  render(<SocialNotifyListView {...(given as unknown as Parameters<typeof SocialNotifyListView>[0])} />);
  await act(async () => undefined);
  expect(given.enterConversation.mock.calls).toEqual([[{convIds: ['a'], success: expect.any(Function)}]]);
  expect(given.leaveConversation).toHaveBeenCalledWith({conversation: 'a'});
});

const {MEMBER_APPLICATION, CONTRIBUTION_APPLICATION, CONTRIBUTION_APPLICATION_APPROVED, GROUP_BROADCAST} =
  groupNotificationTypes;

const notice = (notificationType: number, attrs: object = {}) =>
  ({id: `n${notificationType}`, text: `第${notificationType}种`, attributes: {notificationType, attrs}}) as any;

beforeEach(() => opened.mockClear());

async function show(SocialType: string, props: Partial<DetailProps>) {
  const given = {
    title: '海边',
    groupId: 'g',
    convIds: ['a', 'b'],
    SocialType,
    msgList: [],
    connectionNumber: 1,
    joinGroupAPCount: -1,
    contributeAPCount: -1,
    hasBroadcast: false,
    loadMoreDatas: jest.fn(async () => true),
    loadMoreMessages: jest.fn(async () => true),
    fetchGroupProcessCounts: jest.fn(async () => undefined),
    enterConversation: jest.fn(),
    leaveConversation: jest.fn(),
    ...props,
  };
  const page = (later?: Partial<DetailProps>) => (
    <SocialNotifyDetailView {...(given as unknown as DetailProps)} {...later} />
  );
  const {unmount, rerender} = render(page());
  await settle();
  return {...given, unmount, change: (later: Partial<DetailProps>) => rerender(page(later))};
}

const EMPTY = /还没收到任何通知信息哦/;
const DECIDED = '申请都已处理';
const approved = notice(CONTRIBUTION_APPLICATION_APPROVED);
const applications = [notice(CONTRIBUTION_APPLICATION), notice(MEMBER_APPLICATION)];
const JOINING = '有3条新的加入申请，快去审核吧';
const CONTRIBUTED = '有2条新的投稿申请，快去审核吧';

test.each<[string, Partial<DetailProps>, (string | RegExp)[]]>([
  ['classSite', {msgList: applications, joinGroupAPCount: 3, contributeAPCount: 2}, [JOINING]],
  ['classSite', {msgList: applications}, [DECIDED]],
  ['interest', {msgList: applications}, [DECIDED]],
  [
    'interest',
    {msgList: [approved, ...applications], joinGroupAPCount: 3, contributeAPCount: 2},
    [CONTRIBUTED, '第7种'],
  ],
  ['interest', {msgList: applications, contributeAPCount: 2}, [CONTRIBUTED]],
  ['plate', {msgList: [approved], contributeAPCount: 2}, ['第7种']],
  ['campus', {msgList: [notice(GROUP_BROADCAST)], hasBroadcast: true}, ['该学校发布了一条新的公告，去看看吧']],
  ['activity', {}, [EMPTY]],
])('the notice page of a group (%s) shows its pending applications and its notices', async (kind, props, shown) => {
  await show(kind, props);
  const all = [EMPTY, DECIDED, JOINING, CONTRIBUTED, '第7种', '第5种', '第1种', '该学校发布了一条新的公告，去看看吧'];
  expect(all.filter(text => screen.queryByText(text))).toEqual(shown);
});

test('pending applications open the page where they are reviewed', async () => {
  await show('classSite', {msgList: applications, joinGroupAPCount: 3});
  fireEvent.press(screen.getByText(JOINING));
  await show('interest', {msgList: [approved], contributeAPCount: 2});
  fireEvent.press(screen.getByText(CONTRIBUTED));
  expect(opened.mock.calls).toMatchObject([
    ['MEMBER_REVIEW', {groupId: 'g'}],
    ['AUDIT_HOME', {groupType: 'interest', groupId: 'g', groupName: '海边', type: 'pushOrPop'}],
  ]);
});

test('links in a notice open their targets, a tap elsewhere opens the group', async () => {
  const link = (jumpType: string, jumpId: string | undefined = 'x') => ({text: `到${jumpType}`, jumpType, jumpId});
  const notifyLink = [link('feed'), {text: '和'}, link('groupSetting'), link('wallet'), {...link('user'), jumpId: ''}];
  await show('campus', {msgList: [notice(11, {notifyLink, content: ' \n'})]});
  for (const text of ['到feed', '到groupSetting', '到wallet', '到user']) fireEvent.press(screen.getByText(text));
  fireEvent.press(screen.getByLabelText('第11种'));
  expect(opened.mock.calls).toMatchObject([
    ['FEED_DETAIL', {feedId: 'x', feedType: 'article'}],
    ['GROUP_SETTING_VIEW', {siteType: 'campus', groupId: 'x', isGroupAdmin: true}],
    ['CAMPUS_DETAIL', {groupId: 'g', groupName: '海边'}],
  ]);
});

test('notices that fail to load stay unread and can be reloaded, and closing the page leaves each conversation', async () => {
  const loadMoreDatas = jest.fn().mockRejectedValueOnce({info: 'not loaded'}).mockResolvedValue(true);
  const {unmount, enterConversation, leaveConversation} = await show('plate', {loadMoreDatas});
  expect(enterConversation).not.toHaveBeenCalled();
  await act(async () => fireEvent.press(screen.getByText('点击重新加载')));
  expect(screen.getByText(EMPTY)).toBeTruthy();
  expect(enterConversation).toHaveBeenCalledTimes(1);
  unmount();
  expect((leaveConversation as jest.Mock).mock.calls).toEqual([[{conversation: 'a'}], [{conversation: 'b'}]]);
});

describe('presses are ignored for a moment when a late response moves the rows, by adding', () => {
  beforeEach(() => jest.mocked(blockPresses).mockClear());

  test('a link to new applications', async () => {
    const {change} = await show('classSite', {msgList: [notice(GROUP_BROADCAST)]});
    change({});
    expect(blockPresses).not.toHaveBeenCalled();
    change({joinGroupAPCount: 3});
    expect(screen.getByText(JOINING)).toBeTruthy();
    expect(blockPresses).toHaveBeenCalledTimes(1);
  });

  test('the row for reports, which depends on the user’s role', () => {
    const page = (editorRole: string) => {
      const props = {staticNotifyData: {}, editorRole};
      return <NotificationIndexView {...(props as unknown as Parameters<typeof NotificationIndexView>[0])} />;
    };
    const {rerender} = render(page('Level0'));
    rerender(page('Level1'));
    expect(blockPresses).not.toHaveBeenCalled();
    rerender(page('SuperAdmin'));
    expect(screen.getByText('举报中心')).toBeTruthy();
    expect(blockPresses).toHaveBeenCalledTimes(1);
  });
});
