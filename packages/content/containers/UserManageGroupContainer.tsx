import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import {updateFeedTags} from '../actions/feedAdministration';
import {fetchGroupWhichCanManage} from '../actions/groupApprovals';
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
  actions: {fetchGroupDetail, updateFeedTags},
  methods: (dispatch, own) => ({
    fetchDatas: (params?: ActionParams<{userId?: string}>) =>
      dispatch(fetchGroupWhichCanManage(params ? {...params, userId: params.userId || own().userId} : {})),
  }),
} satisfies ContainerSpec<UserManageGroupProps>;
export type UserManageGroupGiven = GivenBy<typeof managed>;

/** The groups that the active user manages, each with its open requests. */
export const UserManageGroupContainer = <View,>(own: UserManageGroupProps & Shows<View, typeof managed>) => (
  <Container spec={managed} {...own} />
);
