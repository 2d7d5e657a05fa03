import type {SceneProps} from '@/app/router';
import {ModifyUserProfileContainer} from '@/packages/user/containers/ModifyUserProfileContainer';
import {injectedActions, injectedProps, SchoolListView} from './SchoolListView';

const SchoolListWrapper = (props: SceneProps['SCHOOL_LIST_VIEW']) => (
  <ModifyUserProfileContainer
    {...props}
    component={SchoolListView}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default SchoolListWrapper;
