import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as UserActions from '../actions/userActions';
import {getUserAchvDatas, getUserWallet} from '../selectors/belongings';
import {getUserEditorRole} from '../selectors/permissions';
import {
  activeUserDetail,
  activeUserId,
  activeUserInfo,
  getLoginSessionKey,
  getVerifyTokenResult,
  isSuperAdmin,
  isUserLogined,
} from '../selectors/session';
import {publishPermissionsOf} from './publishPermissions';

const activeUser = {
  props: state => {
    const userId = activeUserId(state);
    const {phone, emailVerified} = activeUserInfo(state);
    return {
      activeUserId: userId,
      activeUserInfo: plain(activeUserInfo(state)),
      isUserVerified: Boolean(phone || emailVerified),
      activeUserAchvInfo: getUserAchvDatas(state, userId),
      editorRole: getUserEditorRole(state, userId) || 'Level0',
      verifyTokenResult: getVerifyTokenResult(state),
      isUserLogined: isUserLogined(state),
      activeUserDetail: plain(activeUserDetail(state)),
      ...publishPermissionsOf(state, userId),
      wallet: getUserWallet(state),
      isSuperAdmin: isSuperAdmin(state, userId),
      loginSessionKey: getLoginSessionKey(state),
    };
  },
  actions: UserActions,
  injectedActions: 'last',
} satisfies ContainerSpec;
export type ActiveUserProvidedProps = ProvidedProps<typeof activeUser>;

export const ActiveUserContainer = <View,>(own: ContainerProps<View, typeof activeUser>) => (
  <Container spec={activeUser} {...own} />
);
