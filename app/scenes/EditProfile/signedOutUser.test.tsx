import {act, cleanup, fireEvent, render, renderHook, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {showOverlay} from '@/app/components/overlays/overlayStore';
import {useProfileCover} from '@/app/scenes/Profile/ProfileCover';
import {setStore} from '@/app/services/currentStore';
import {changeForm} from '@/app/services/form';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {updateUserDetailInfo} from '@/packages/user/actions/profile';
import {checkUserBindedWithThird, loginWithPwd, logOut} from '@/packages/user/actions/session';
import BindPhoneStepThreeView from '../Credentials/BindPhoneStepThreeView';
import {useThirdBinding} from '../Credentials/useThirdBinding';
import CompleteBasicInfos from '../FirstSteps/CompleteBasicInfosWrapper';
import IdentitySchoolInfo from '../FirstSteps/IdentitySchoolInfoWrapper';
import EditProfileInputScene from './EditProfileInputScene';
import EditProfileScene from './EditProfileScene';

const mockHeard: {picture?: (image: object) => void; account?: (account: object) => Promise<unknown>} = {};
jest.mock('@/app/components/pictures/ImageSheet', () => ({
  ImageSheet: ({callback}: any) => {
    mockHeard.picture = callback;
    return null;
  },
}));
jest.mock('../Account/useThirdPartyAccount', () => ({
  useThirdPartyAccount({onAuthorized}: any) {
    mockHeard.account = onAuthorized;
  },
}));
jest.mock('@/app/components/overlays/overlayStore', () => ({showOverlay: jest.fn(), hideOverlay: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

const NEXT = idFromName('沈砚秋');
const PICTURE = {mime: 'image/png', path: 'https://pictures.test/mine.png'};

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const signIn = (username: string) => store.dispatch(loginWithPwd({username, password: PASSWORD}));
const show = (page: ReactElement) => render(<Provider store={store as any}>{page}</Provider>);

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await signIn('13800000001');
});

/** Delays the next response from a path of the backend until the returned function is called. */
function hold(path: string) {
  const {request} = backend;
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  backend.request = async call => {
    if (!call.path.includes(path)) return request(call);
    backend.request = request;
    const answer = await request(call);
    await released;
    return answer;
  };
  return release;
}

async function complete() {
  show(<CompleteBasicInfos />);
  fireEvent.changeText(screen.getByPlaceholderText('取个超酷的笔名'), '小满满');
  const chosen = {avatar: PICTURE, gender: '男', identity: '家长-学生家长'};
  act(() => void store.dispatch(changeForm('basicInfosFrom', chosen)));
  fireEvent.press(screen.getByText('下一步'));
}

function bindWeixin() {
  const props = {
    bindings: {},
    change: jest.fn(),
    checkUserBindedWithThird: bindActionCreator(checkUserBindedWithThird, store.dispatch),
  };
  renderHook(() => useThirdBinding(props as any));
  mockHeard.account!({platform: 'weixin', openid: 'o1', access_token: 'weixin:o1', expires_at: 1});
}

function bindPhone() {
  const expires = new Date(Date.now() + 60_000).toISOString();
  backend.db.create('SmsCode', {phone: '13800009999', code: '123456', expires});
  show(<BindPhoneStepThreeView />);
  fireEvent.changeText(screen.getByPlaceholderText('请输入手机号'), '13800009999');
  fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), '123456');
  fireEvent.press(screen.getByText('完成'));
}

async function enterClass() {
  const school = {school: '纸鹤中学', schoolCode: 'S001', campus: ''};
  show(<IdentitySchoolInfo {...({types: 'teacher', schoolInfo: school} as any)} />);
  const chosen = {shcool: '纸鹤中学', chooseType: '我有班级邀请码', classNo: 'ABCD'};
  act(() => void store.dispatch(changeForm('schooleInfoFrom', chosen)));
  fireEvent.press(screen.getByText('完成'));
}

test.each<[what: string, held: string, begin: () => unknown]>([
  [
    'avatar',
    '/files',
    () => {
      show(<EditProfileScene />);
      mockHeard.picture!(PICTURE);
    },
  ],
  [
    'avatar, already uploaded,',
    'wexaUpdateUserBasicInfo',
    () => {
      show(<EditProfileScene />);
      mockHeard.picture!(PICTURE);
    },
  ],
  [
    'nickname',
    'wexaCheckNickname',
    () => {
      show(<EditProfileInputScene {...({types: 'nickname'} as any)} />);
      fireEvent.changeText(screen.getByPlaceholderText('取个超酷的笔名'), '小满满');
      fireEvent.press(screen.getByText('提交'));
    },
  ],
  [
    'head picture',
    '/files',
    () => {
      const props = {
        userId: idFromName('林小满'),
        updateUserDetailInfo: bindActionCreator(updateUserDetailInfo, store.dispatch),
      };
      const {result} = renderHook(() => useProfileCover(props as any));
      act(() => void result.current.change(PICTURE as any));
    },
  ],
  ['first profile', 'wexaCheckNickname', complete],
  ['first profile, during the upload of its picture,', '/files', complete],
  ['class', 'wexaUpdateUserDetailInfo', enterClass],
  ['class, while its code is redeemed,', 'InviteCode', enterClass],
  ['WeChat account', 'wexaCheckUserBindedWithThird', bindWeixin],
  ['WeChat account, already sent,', 'wexaBindUserAuthInfo', bindWeixin],
  ['phone number', 'classes/_User/', bindPhone],
])(
  'the %s of a user who has signed out never reaches the next user, who sees no message either',
  async (_what, held, begin) => {
    const release = hold(held);
    begin();
    await settle();
    await act(async () => {
      await store.dispatch(logOut());
      cleanup();
      await signIn('13800000002');
    });
    jest.mocked(showOverlay).mockClear();
    const own = () => JSON.stringify([backend.db.get('_User', NEXT), backend.db.find('GroupMember', {user: NEXT})]);
    const before = own();
    const calls = backend.control.calls().length;
    release();
    await settle();
    expect(own()).toBe(before);
    expect(showOverlay).not.toHaveBeenCalled();
    const wrote = backend.control
      .calls()
      .slice(calls)
      .filter(({func}) => /Update|Bind|Join|PUT/.test(func));
    expect(wrote).toEqual([]);
  },
);
