import {
  bindActionCreator,
  Container,
  type ContainerProps,
  type ContainerSpec,
  type ProvidedProps,
} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchUserInviteRecords} from '../actions/invites';
import * as UserActions from '../actions/userActions';
import {getUserInviteInfo, getUserInviteRecords} from '../selectors/belongings';
import {activeUserDetail, activeUserId, activeUserInfo} from '../selectors/session';

const inviteInfo = {
  props: state => {
    const userId = activeUserId(state);
    const {datas, totalCnt} = getUserInviteRecords(state, userId);
    return {
      activeUserId: userId,
      activeUserInfo: plain(activeUserInfo(state)),
      activeUserDetail: plain(activeUserDetail(state)),
      inviteInfo: getUserInviteInfo(state, userId),
      datas,
      totalCnt,
    };
  },
  actions: UserActions,
  injectedActions: 'last',
  methods: dispatch => ({fetchDatas: bindActionCreator(fetchUserInviteRecords, dispatch)}),
} satisfies ContainerSpec;
export type InviteInfoProvidedProps = ProvidedProps<typeof inviteInfo>;

export const InviteInfoContainer = <View,>(own: ContainerProps<View, typeof inviteInfo>) => (
  <Container spec={inviteInfo} {...own} />
);
