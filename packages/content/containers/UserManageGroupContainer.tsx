import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import {updateFeedTags} from '../actions/feedAdministration';
import {fetchGroupWhichCanManage} from '../actions/groupApprovals';
import {fetchGroupDetail} from '../actions/groupMaking';
import {fetchUserManageGroups} from '../model/group/selectors/managed';
import {activeUserProps} from './groupPeople';

export interface UserManageGroupProps {
  userId?: string;
}

const managed = {
  props: state => ({
    isUserLogined: isUserLogined(state),
    ...activeUserProps(state),
    groups: fetchUserManageGroups(state, activeUserId(state)),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: {fetchGroupDetail, updateFeedTags},
  methods: (dispatch, own) => ({
    fetchDatas: (params?: ActionParams<{userId?: string}>) =>
      dispatch(fetchGroupWhichCanManage(params ? {...params, userId: params.userId || own().userId} : {})),
  }),
} satisfies ContainerSpec<UserManageGroupProps>;
export type UserManageGroupProvidedProps = ProvidedProps<typeof managed>;

/** Provides the columns and plates that the current user manages, each with the number of its open requests. */
export const UserManageGroupContainer = <View,>(own: UserManageGroupProps & ContainerProps<View, typeof managed>) => (
  <Container spec={managed} {...own} />
);
