import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchUserAchvDatas} from '../actions/social';
import {getUserAchvDatas} from '../selectors/belongings';
import {userDetailById, userInfoById} from '../selectors/session';
import {publishPermissionsOf} from './publishPermissions';

export interface AchvDatasProps {
  userId?: string;
}

const achvDatas = {
  props: (state, {userId}) => ({
    achvDatas: getUserAchvDatas(state, userId),
    activeUserDetail: plain(userDetailById(state, userId)),
    activeUserInfo: plain(userInfoById(state, userId)),
    ...publishPermissionsOf(state, userId),
  }),
  actions: {fetchUserAchvDatas},
  injectedProps: 'none',
} satisfies ContainerSpec<AchvDatasProps>;

/** Provides a user's achievements. */
export const AchvDatasContainer = <View,>(own: AchvDatasProps & ContainerProps<View, typeof achvDatas>) => (
  <Container spec={achvDatas} {...own} />
);
