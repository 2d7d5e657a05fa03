import {open} from '@/app/router';
import {type AuditRow, openAuditSheet, openSheetForState} from './auditOperations';

jest.mock('@/app/router', () => ({open: jest.fn(), popIfShowing: jest.fn(), currentScene: jest.fn()}));
jest.mock('@/app/components/overlays/Toast');

const openings = jest.mocked(open).mock.calls as unknown as [string, any][];

test.each([
  [{code: 1, msg: '该申请已经处理过了'}, 2],
  [{code: 0, msg: ''}, 0],
])('the list reloads only if somebody else has already decided on the contribution: %j', async (answer, times) => {
  const fetchDatas = jest.fn();
  const approveApply = async ({onSuccess}: any) => onSuccess(answer);
  openAuditSheet({status: {id: 's'}, operations: {approveApply, fetchDatas}} as unknown as AuditRow, () => {});
  const {operations} = openings.at(-1)![1];
  const press = (text: string) => operations.find((one: {text: string}) => one.text === text).event();
  await press('通过审核');
  press('拒绝');
  openings.at(-1)![1].rejectSuccessCallback(answer);
  expect(fetchDatas).toHaveBeenCalledTimes(times);
});

test.each([
  ['通过审核', 'approving'],
  ['拒绝', 'approving'],
  ['撤销审核', 'rejected'],
  ['投稿管理', 'rejected'],
  ['推荐文章', 'approved'],
])('%s: the list reloads if the article is gone', async (text, itemType) => {
  const fetchDatas = jest.fn();
  const fails = async ({onFailed}: any) => onFailed({code: 101});
  const checkFeedIsRecommendedIntoGroup = () => Promise.reject({code: 10002});
  const operations = {approveApply: fails, revokeReject: fails, checkFeedIsRecommendedIntoGroup, fetchDatas};
  const row = {status: {id: 's'}, passedProps: {itemType, group: {}}, operations} as unknown as AuditRow;
  if (itemType === 'approving') openAuditSheet(row, () => {});
  else openSheetForState(row);
  await openings
    .at(-1)![1]
    .operations.find((one: {text: string}) => one.text === text)
    .event();
  if (text === '投稿管理') openings.at(-1)![1].failCallback();
  if (text === '拒绝') openings.at(-1)![1].rejectFailedCallback();
  expect(fetchDatas).toHaveBeenCalledTimes(1);
});
