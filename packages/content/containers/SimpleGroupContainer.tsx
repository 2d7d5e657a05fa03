import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import * as groups from '../model/group/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {groupPageActions} from './groupPageActions';
import {activeUserProps} from './groupPeople';

export interface SimpleGroupProps {
  groupId?: string;
}

export function mapStateToProps(state: RootState, own: SimpleGroupProps) {
  const groupId: string = getPassPropValue(own, 'groupId') ?? '';
  const activeUser = activeUserId(state);
  return {
    group: plain<groups.GroupInfo>(groups.getGroupInfoById(state, groupId)),
    ...(activeUser && {
      ...activeUserProps(state),
      isGroupOwner: groups.isGroupOwner(state, groupId, activeUser),
      isGroupAdmin: groups.isGroupAdmin(state, groupId, activeUser),
      isSysAdmin: isSuperAdmin(state, activeUser),
    }),
  };
}

export const mapDispatchToProps = {
  injectedActions: 'last',
  actions: groupPageActions,
} satisfies ContainerSpec<SimpleGroupProps>;

const simpleGroup = {props: mapStateToProps, ...mapDispatchToProps} satisfies ContainerSpec<SimpleGroupProps>;
export type SimpleGroupProvidedProps = ProvidedProps<typeof simpleGroup>;

/** Like `GroupContainer`, but provides only the group and the current user's roles in it. */
export const SimpleGroupContainer = <View,>(own: SimpleGroupProps & ContainerProps<View, typeof simpleGroup>) => (
  <Container spec={simpleGroup} {...own} />
);
