import type {Shows} from '@/packages/common/Container';
import {GroupContainer, type GroupProps} from '@/packages/content/containers/GroupContainer';
import {injectedActions, injectedProps} from './groupPage';

/** The page of a group, made anew for another one, with all that its blocks need. */
export const GroupPageContainer = <View,>(page: GroupProps & Shows<View, any>) => (
  <GroupContainer
    key={page.groupId}
    getMembDetailInfo
    injectedProps={injectedProps}
    injectedActions={injectedActions}
    {...page}
  />
);
