import {open} from '@/app/router';
import {type AuditRow, openAuditSheet, openStateSheet} from './auditOperations';

jest.mock('@/app/router', () => ({open: jest.fn(), popIfShowing: jest.fn()}));
jest.mock('@/app/components/overlays/Toast');

const openings = jest.mocked(open).mock.calls as unknown as [string, any][];

test.each([
  [{code: 1, msg: '该申请已经处理过了'}, 2],
  [{code: 0, msg: ''}, 0],
])('a contribution that somebody else has decided is looked for again: %j', async (answer, times) => {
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

test.each(['通过审核', '拒绝', '撤销审核'])('%s: an article that is gone leaves the list', async text => {
  const fetchDatas = jest.fn();
  const fails = async ({onFailed}: any) => onFailed({code: 101});
  const operations = {approveApply: fails, revokeReject: fails, fetchDatas};
  const row = {status: {id: 's'}, passedProps: {itemType: 'rejected'}, operations} as unknown as AuditRow;
  if (text === '撤销审核') openStateSheet(row);
  else openAuditSheet(row, () => {});
  await openings
    .at(-1)![1]
    .operations.find((one: {text: string}) => one.text === text)
    .event();
  if (text === '拒绝') openings.at(-1)![1].rejectFailedCallback();
  expect(fetchDatas).toHaveBeenCalledTimes(1);
});
