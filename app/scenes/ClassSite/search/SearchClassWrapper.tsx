import {CLASS_SITE} from '@/app/constants/GroupTypes';
import type {SceneProps} from '@/app/router';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {SearchClassView} from './SearchClassView';

const SearchClassWrapper = (props: SceneProps['SEARCH_CLASS']) => (
  <GroupListContainer component={SearchClassView} groupType={CLASS_SITE} dataType="typedUserGroups" {...props} />
);
export default SearchClassWrapper;
