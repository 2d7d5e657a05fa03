import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {SearchMembersView} from './SearchMembersView';

const SearchMembersWrapper = (props: SceneProps['SEARCH_MEMBERS']) => (
  <GroupContainer {...props} getMembDetailInfo shownCount={Number.MAX_SAFE_INTEGER} component={SearchMembersView} />
);
export default SearchMembersWrapper;
