import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {ContributeRecord, type ContributeRecordProps} from './ContributeRecord';

jest.mock('@/app/router', () => ({open: jest.fn(), popIfShowing: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));

const opened = open as unknown as jest.Mock;
const column = {groupId: 'g1', groupSubType: 'interest', groupName: '草木小传', contributeTime: '2019-03-05T04:00:00Z'};

beforeEach(() => jest.clearAllMocks());

async function show({passedProps, ...props}: Partial<ContributeRecordProps>) {
  render(<ContributeRecord data={column} showOpers {...props} passedProps={{feedId: 'a1', ...passedProps}} />);
  await act(async () => undefined);
}
const buttons = () =>
  screen.queryAllByText(/^(推荐文章|修改推荐语|取消推荐|移除投稿)$/).map(({props}) => props.children);
const confirm = (button: string) => {
  fireEvent.press(screen.getByText(button));
  return act(async () => (showDialog as jest.Mock).mock.lastCall[0].onConfirm());
};

test('a manager can recommend an article in a column and cancel the recommendation', async () => {
  const answers = [{code: 1}, undefined];
  const deleteContributionByFeedId = jest.fn(async ({onFailed}) => {
    const error = answers.shift();
    if (error) onFailed(error);
  });
  const held = {hasPermission: true, isRecommended: true, metadata: {objectId: 'm1', recommendMsg: '读一读'}};
  const fetchContributeRecordStatus = jest.fn().mockResolvedValueOnce({...held, status: {objectId: 's1'}});
  await show({deleteContributionByFeedId, passedProps: {fetchContributeRecordStatus}});
  expect(screen.getByText('收录于  2019.03.05')).toBeTruthy();
  await confirm('取消推荐');
  expect(buttons()).toEqual(['修改推荐语', '取消推荐', '移除投稿']);
  await confirm('取消推荐');
  expect(buttons()).toEqual(['推荐文章', '移除投稿']);
  expect(screen.queryByText('读一读')).toBeNull();
  expect(deleteContributionByFeedId.mock.calls[1][0]).toMatchObject({inboxType: 'groupRecommendation', statusId: 's1'});
  expect((showToast as jest.Mock).mock.calls.flat()).toEqual([
    {text: '取消失败'},
    {text: '成功取消推荐', type: 'success'},
  ]);

  fireEvent.press(screen.getByText('推荐文章'));
  const [scene, form] = opened.mock.lastCall;
  expect([scene, form]).toMatchObject(['RECOMMEND_FORM', {feedId: 'a1', groupId: 'g1', metadataId: 'm1'}]);
  fetchContributeRecordStatus.mockRejectedValueOnce(new Error('no network'));
  await act(async () => form.fetchRecommendsWhenPostSucceed('真切', 's1'));
  expect(buttons()).toEqual(['修改推荐语', '取消推荐', '移除投稿']);
  expect(screen.getByText('真切')).toBeTruthy();
  expect(popIfShowing).toHaveBeenCalledWith('s1');
  // another manager has recommended the article first
  fetchContributeRecordStatus.mockResolvedValueOnce({...held, metadata: {objectId: 'm2', recommendMsg: '早就荐过'}});
  await act(async () => form.fetchRecommendsWhenPostSucceed(undefined, 's1'));
  expect(screen.getByText('早就荐过')).toBeTruthy();
  fireEvent.press(screen.getByText('修改推荐语'));
  expect(opened.mock.lastCall[1]).toMatchObject({metadataId: 'm2', operation: 'update'});
});

test.each([
  ['without the permission', {fetchContributeRecordStatus: async () => ({isRecommended: true})}],
  ['without a network', {fetchContributeRecordStatus: async () => Promise.reject(new Error('no network'))}],
])('a record offers no operations %s', async (_when, passedProps) => {
  await show({passedProps});
  expect(buttons()).toEqual([]);
});

test.each([
  ['classSite', ['GROUP_DETAIL_VIEW', {groupId: 'g1', groupType: 'classSite', from: '5-0-a1'}]],
  ['interest', ['GROUP_DETAIL_VIEW', {groupId: 'g1', groupType: 'interest', from: '8-0-a1'}]],
  ['plate', ['PLATE_HOME_VIEW', {groupId: 'g1', groupType: 'plate', plateName: '草木小传', from: '5-0-a1'}]],
  ['activity', ['ACTIVITY_PRACTICE_DETAILS', {groupId: 'g1', groupType: 'activity'}]],
  ['campus', undefined],
])('a press opens the page of a group of the kind %s', async (groupSubType, page) => {
  await show({data: {...column, groupSubType}});
  fireEvent.press(screen.getByText('草木小传'));
  expect(opened.mock.lastCall).toEqual(page);
});
