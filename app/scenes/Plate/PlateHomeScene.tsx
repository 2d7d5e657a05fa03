import {GroupDetailView} from '../Group/detail/GroupDetailView';
import {GroupPageContainer} from '../Group/GroupPageContainer';
import type {GroupSceneProps} from '../Group/groupPage';

/** A plate that stands by itself; whoever opens one is led to its tab of the find page instead. */
const PlateHomeWrapper = (props: GroupSceneProps) => (
  <GroupPageContainer {...props} groupType="plate" component={GroupDetailView} />
);
export default PlateHomeWrapper;
