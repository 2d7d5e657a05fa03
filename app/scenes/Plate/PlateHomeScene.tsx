import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {GroupDetailView} from '../Group/detail/GroupDetailView';
import {type GroupSceneProps, injectedActions, injectedProps} from '../Group/groupPage';

/** A plate that stands by itself; whoever opens one is led to its tab of the find page instead. */
const PlateHomeWrapper = (props: GroupSceneProps) => (
  <GroupContainer
    {...props}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
    key={props.groupId}
    component={GroupDetailView}
    groupType="plate"
    getMembDetailInfo
  />
);
export default PlateHomeWrapper;
