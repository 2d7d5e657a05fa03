import {fireEvent, render, screen} from '@testing-library/react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {FeedAuditBar} from './FeedAuditBar';

jest.mock('@/app/router', () => ({open: jest.fn(), popIfShowing: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const hideAudit = jest.fn();
const approveApply = jest.fn();
const onDecidedElsewhere = jest.fn();

beforeEach(() => {
  jest.clearAllMocks();
  const contribution = {groupType: 'interest', statusId: 's1', applyType: 'contribute'};
  const props = {isShow: true, ...contribution, hideAudit, approveApply, onDecidedElsewhere};
  render(<FeedAuditBar {...(props as any)} />);
});

test.each([
  [{code: 0, msg: 'success'}, '审核成功'],
  [{code: 3, msg: '这篇文章已经撤回'}, '这篇文章已经撤回'],
  [{code: 3}, '请求失败'],
])('the response %j shows "%s" and closes the bar', (answer, text) => {
  expect(screen.getByText('[专栏](待审核)')).toBeTruthy();
  fireEvent.press(screen.getByText('通过'));
  expect(approveApply.mock.lastCall[0]).toMatchObject({statusId: 's1', operType: 'APPROVE', applyType: 'contribute'});
  expect(hideAudit).not.toHaveBeenCalled();
  approveApply.mock.lastCall[0].onSuccess(answer);
  expect(showToast).toHaveBeenLastCalledWith(expect.objectContaining({text}));
  expect(hideAudit).toHaveBeenCalledTimes(1);
  // after an error code the list below this page must reload, since it still contains the contribution
  expect(onDecidedElsewhere).toHaveBeenCalledTimes(answer.code ? 1 : 0);
});

test('rejecting asks for a reason; the response closes the form and the bar', () => {
  fireEvent.press(screen.getByText('拒绝'));
  const [scene, form] = (open as jest.Mock).mock.lastCall;
  expect([scene, form.rejectContributeAction, form.statusId]).toEqual(['AUDIT_REJECT', approveApply, 's1']);
  form.rejectSuccessCallback({code: 0, msg: ''}, 's1');
  expect(popIfShowing).toHaveBeenCalledWith('s1');
  expect(showToast).toHaveBeenLastCalledWith({text: '审核成功', type: 'success'});
  expect(hideAudit).toHaveBeenCalledTimes(1);
});
