import type {ContainerProps} from '@/packages/common/Container';
import {GroupContainer, type GroupProps} from '@/packages/content/containers/GroupContainer';
import {injectedActions, injectedProps} from './groupPage';

/** Another `groupId` remounts the page, which would otherwise keep the state of the previous group. */
export const GroupPageContainer = <View,>(page: GroupProps & ContainerProps<View, any>) => (
  <GroupContainer
    key={page.groupId}
    getMembDetailInfo
    injectedProps={injectedProps}
    injectedActions={injectedActions}
    {...page}
  />
);
