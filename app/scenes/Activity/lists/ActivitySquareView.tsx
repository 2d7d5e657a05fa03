import {ActivitySquareContainer, type ActivitySquareProps} from '../../Find/ActivitySquare';
import {ActivityListLayout} from './ActivityListLayout';

/** Lists all activities. If the find page has a tab for them, the router opens that tab instead of this page. */
const ActivitySquareView = (props: ActivitySquareProps) => (
  <ActivityListLayout title={props.title ?? '活动广场'}>
    <ActivitySquareContainer {...props} />
  </ActivityListLayout>
);
export default ActivitySquareView;
