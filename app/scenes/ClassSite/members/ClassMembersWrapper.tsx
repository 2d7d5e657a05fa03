import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {ClassMembersView} from './ClassMembersView';

const ClassMembersWrapper = (props: SceneProps['CLASS_MEMBERS']) => (
  // all that are held: who came in since the class was counted stands last
  <GroupContainer {...props} getMembDetailInfo shownCount={Number.MAX_SAFE_INTEGER} component={ClassMembersView} />
);
export default ClassMembersWrapper;
