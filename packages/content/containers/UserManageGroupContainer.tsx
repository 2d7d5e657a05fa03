import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import {fetchGroupDetail} from '../actions/groupMaking';
import {fetchUserManageGroups} from '../model/group/selectors/managed';
import {viewerOf} from './groupPeople';

export interface UserManageGroupProps {
  userId?: string;
}

const managed = {
  props: state => ({
    isUserLogined: isUserLogined(state),
    ...viewerOf(state),
    groups: fetchUserManageGroups(state, activeUserId(state)),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: {fetchGroupDetail},
} satisfies ContainerSpec<UserManageGroupProps>;
export type UserManageGroupGiven = GivenBy<typeof managed>;

/** The groups that the active user manages, each with its open requests. */
export const UserManageGroupContainer = <View,>(own: UserManageGroupProps & Shows<View>) => (
  <Container spec={managed} {...own} />
);
