import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {TextInput} from 'react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {settle} from '@/backend/testBackend.fixture';
import {initLibrary} from '@/packages/common/cloud/library';
import AuditRejectView from '../Audit/AuditRejectView';
import {CreateClassForm} from '../ClassSite/create/CreateClassForm';
import GroupBoticePublishView from '../ClassSite/notices/GroupBoticePublishView';
import {AddCorpusView} from '../Corpus/sets/AddCorpusView';
import {EditForm} from '../EditProfile/EditForm';
import ForwardEditScene from '../Forward/ForwardEditScene';
import {CreateColumnForm} from '../Group/column/CreateColumnForm';
import RecommendFormScene from '../Group/RecommendFormScene';
import GroupNameEdit from '../Group/settings/GroupNameEdit';
import GroupRemark from '../Group/settings/GroupRemark';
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
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

jest.mock('../Group/useCoverUpload', () => ({useCoverUpload: () => ({avatar: 'https://files.test/cover.png'})}));

let lose = () => {};
let lost: Promise<any>;
const send: any = () => lost;
beforeEach(() => {
  jest.clearAllMocks();
  lost = new Promise((_, reject) => (lose = () => reject({code: -1})));
  initLibrary({appId: 'app', appKey: 'key', serverURL: 'http://backend.test'}, {request: send, upload: send});
});

/** Short enough for the name of a class, and long enough for the description of a column. */
const TEXT = '海边来信海边来信海边';

const forms: Record<string, {button: string; form: ReactElement; choice?: string; text?: string}> = {
  'a recommendation': {
    button: '完成',
    form: <RecommendFormScene feedId="f" groupId="g" contributionIntoRecommendation={send} />,
  },
  'the reason for a rejection': {
    button: '提交',
    form: <AuditRejectView statusId="s" rejectContributeAction={send} />,
  },
  'the name of a column': {
    button: '提交',
    form: <GroupNameEdit groupObj={{id: 'g', name: '海边'} as any} updateGroup={send} />,
  },
  'the name of a member': {
    button: '提交',
    text: '海边来信',
    form: <GroupRemark groupId="g" userId="u" updateGroupMemberInfos={send} />,
  },
  'a report': {
    button: '确定',
    form: <ReportEditScene feedId="f" reason="其他" reasonType="other" feedOwnerId="u" />,
  },
  'a new column': {button: '完成', form: <CreateColumnForm tags={[]} createGroup={send} />},
  'a new class': {
    button: '完成',
    choice: '请选择年级',
    form: <CreateClassForm schoolInfo={{school: '潮声中学', schoolCode: 'S002'}} createGroup={send} />,
  },
  'a short notice': {
    button: '提交',
    form: <GroupBoticePublishView {...({groupId: 'g', site: {}, addGroupNotice: send} as any)} />,
  },
  'a homework set': {
    button: '发布',
    form: (
      <AddCorpusView
        {...({
          groupId: 'g',
          navBarConfig: {rightText: '发布', showRightText: true},
          toast: {},
          inputPayload: {},
        } as any)}
        isCreateCorpusShowed
        createCorpus={send}
      />
    ),
  },
  'a profile text': {
    button: '提交',
    form: (
      <EditForm
        {...({types: 'personalSign', activeUserInfo: {}, activeUserDetail: {}, updateUserDetailInfo: send} as any)}
      />
    ),
  },
  'a forward': {button: '发布', form: <ForwardEditScene feed={{id: 'f'}} />},
};

test.each(Object.keys(forms))(
  'while the form of %s is being sent, the back button can’t close it; a lost response shows a network error',
  async name => {
    jest.spyOn(console, 'warn').mockImplementation();
    const {button, form, choice, text = TEXT} = forms[name];
    const store: any = createAppStore();
    setStore(store);
    render(<Provider store={store}>{form}</Provider>);
    if (choice) {
      fireEvent.press(screen.getByPlaceholderText(choice));
      act(() => (jest.mocked(open).mock.lastCall as any)[1].operations.at(-1).event());
      jest.mocked(open).mockClear();
    }
    for (const field of screen.UNSAFE_getAllByType(TextInput)) fireEvent.changeText(field, text);
    await act(async () => void fireEvent.press(screen.getByText(button)));
    expect(pressBack()).toBe(true);
    expect(open).not.toHaveBeenCalled();
    lose();
    await settle();
    expect(showToast).toHaveBeenLastCalledWith({text: '网络错误'});
    // the report's own handler goes back to the reasons
    expect(pressBack()).toBe(name === 'a report');
    expect(open).toHaveBeenCalledTimes(name === 'a report' ? 1 : 0);
  },
);
