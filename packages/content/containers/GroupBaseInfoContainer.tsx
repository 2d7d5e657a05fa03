import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import * as GroupActions from '../actions/groupActions';
import {type GroupInfo, getGroupInfoById} from '../model/group/selectors/groups';

export interface GroupBaseInfoProps {
  groupIds: string[];
}

const groupsById = memoized((state, groupIds: readonly string[]): {[groupId: string]: GroupInfo} =>
  Object.fromEntries(groupIds.map(groupId => [groupId, plain(getGroupInfoById(state, groupId))])),
);

const baseInfos = {
  props: (state, {groupIds}) => ({groupsById: groupsById(state, groupIds)}),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: GroupActions,
} satisfies ContainerSpec<GroupBaseInfoProps>;
export type GroupBaseInfoProvidedProps = ProvidedProps<typeof baseInfos>;

/** Provides several groups by id (`groupsById`). */
export const GroupBaseInfoContainer = <View,>(own: GroupBaseInfoProps & ContainerProps<View, typeof baseInfos>) => (
  <Container spec={baseInfos} {...own} />
);
