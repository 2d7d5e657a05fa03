import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {ClassMembersView} from './ClassMembersView';

const ClassMembersWrapper = (props: SceneProps['CLASS_MEMBERS']) => (
  // no limit: `memberCnt` may be outdated, which would hide the newest members
  <GroupContainer {...props} getMembDetailInfo shownCount={Number.MAX_SAFE_INTEGER} component={ClassMembersView} />
);
export default ClassMembersWrapper;
