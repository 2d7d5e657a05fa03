import {open} from '@/app/router';
import {goGroupDetailPage} from '../groups/goGroupDetailPage';
import {jumpNotify} from './notifyLink';

jest.mock('@/app/router', () => ({open: jest.fn()}));

const opened = () => jest.mocked(open as (...args: unknown[]) => void).mock.calls;

beforeEach(() => jest.clearAllMocks());

test.each<[string, string | undefined, unknown[]]>([
  ['user', undefined, ['PERSONAL_PROFILE', {userId: 'X', from: '14-0'}]],
  ['feed', undefined, ['FEED_DETAIL', {feedId: 'X', feedType: 'article', from: '14-0'}]],
  ['status', undefined, ['TIME_LINE_DETAIL', {statusId: 'X'}]],
  ['wallet', undefined, ['MY_WALLET']],
  ['score', undefined, ['INTERGRAL_VIEW']],
  ['miles', undefined, ['MILEAGE_WEXA']],
  ['group', 'plate', ['PLATE_HOME_VIEW', {groupId: 'X', from: '7-0-X'}]],
  ['group', 'activity', ['ACTIVITY_PRACTICE_DETAILS', {groupId: 'X', groupType: 'activity', from: '6-0-X'}]],
  ['group', 'interest', ['GROUP_DETAIL_VIEW', {groupId: 'X', groupType: 'interest', from: '12-0-X'}]],
  ['group', 'classSite', ['GROUP_DETAIL_VIEW', {groupId: 'X', groupType: 'classSite', from: '6-0-X'}]],
  ['group', 'event', ['GROUP_DETAIL_VIEW', {groupId: 'X', groupType: 'event', from: 'X'}]],
])('a link to a %s (%s) opens its page', (jumpType, groupType, call) => {
  jumpNotify({jumpType, jumpId: 'X', groupType});
  expect(opened()).toEqual([call]);
});

test('a school opens with its name, an unknown link opens nothing', () => {
  goGroupDetailPage({groupId: 'X', SocialType: 'campus', title: '育才中学'});
  jumpNotify({jumpType: 'game', jumpId: 'X'});
  jumpNotify({jumpType: 'user'});
  jumpNotify();
  expect(opened()).toEqual([['CAMPUS_DETAIL', {groupId: 'X', groupName: '育才中学', from: '4-0-X'}]]);
});
