import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import {createTestBackend, delayResponse} from '@/backend/testBackend.fixture';
import AuditRejectView from '../Audit/AuditRejectView';
import RecommendFormScene from '../Group/RecommendFormScene';
import GroupNameEdit from '../Group/settings/GroupNameEdit';
import ReportEditScene from '../Report/ReportEditScene';

const mockBackHandlers: (() => boolean)[] = [];
/** Calls the newest handler first, as the system does. Returns whether one of them has handled the press. */
const pressBack = () => mockBackHandlers.findLast(handle => handle()) !== undefined;
jest.mock('@/app/platform/backButton', () => ({
  onBackButton(handle: () => boolean) {
    mockBackHandlers.push(handle);
    return () => void mockBackHandlers.splice(mockBackHandlers.indexOf(handle), 1);
  },
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  popIfShowing: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));

let fail = () => {};
const send: any = () => new Promise((_, reject) => (fail = () => reject({code: -1})));

const forms: Record<string, {button: string; form: ReactElement}> = {
  'a recommendation': {
    button: '完成',
    form: <RecommendFormScene feedId="f" groupId="g" recommendMsg="真切" contributionIntoRecommendation={send} />,
  },
  'the reason for a rejection': {
    button: '跳过',
    form: <AuditRejectView statusId="s" rejectContributeAction={send} />,
  },
  'the name of a column': {
    button: '提交',
    form: <GroupNameEdit groupObj={{id: 'g', name: '海边'} as any} updateGroup={send} />,
  },
  'a report': {
    button: '确定',
    form: <ReportEditScene feedId="f" reason="其他" reasonType="other" feedOwnerId="u" />,
  },
};

test.each(Object.keys(forms))('the back button can’t close the form of %s while it is being sent', async name => {
  jest.spyOn(console, 'warn').mockImplementation();
  const {button, form} = forms[name];
  const backend = await createTestBackend();
  const release = delayResponse(backend, {func: 'wexaSubmitRatoutApply'});
  render(<Provider store={createAppStore() as any}>{form}</Provider>);
  await act(async () => void fireEvent.press(screen.getByText(button)));
  expect(pressBack()).toBe(true);
  expect(open).not.toHaveBeenCalled();
  fail();
  await release();
  // the report's own handler goes back to the reasons
  expect(pressBack()).toBe(name === 'a report');
  expect(open).toHaveBeenCalledTimes(name === 'a report' ? 1 : 0);
});
