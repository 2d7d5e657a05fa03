import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchUserAchvDatas} from '../actions/social';
import {getUserAchvDatas} from '../selectors/belongings';
import {userDetailById, userInfoById} from '../selectors/session';
import {publishPermissionsOf} from './publishPermissions';

export interface AchvDatasProps extends ContainerProps {
  userId?: string;
}

const achvDatas: ContainerSpec<AchvDatasProps> = {
  props: (state, {userId}) => ({
    achvDatas: getUserAchvDatas(state, userId),
    activeUserDetail: plain(userDetailById(state, userId)),
    activeUserInfo: plain(userInfoById(state, userId)),
    ...publishPermissionsOf(state, userId),
  }),
  actions: {fetchUserAchvDatas},
  injectedProps: 'none',
};

export const AchvDatasContainer = (own: AchvDatasProps) => <Container spec={achvDatas} {...own} />;
