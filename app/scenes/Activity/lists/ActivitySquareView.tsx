import {ActivitySquareContainer, type ActivitySquareProps} from '../../Find/ActivitySquare';
import {ActivityListPage} from './ActivityListPage';

/** Lists all activities. If the find page has a tab for them, the router opens that tab instead of this page. */
const ActivitySquareView = (props: ActivitySquareProps) => (
  <ActivityListPage title={props.title ?? '活动广场'}>
    <ActivitySquareContainer {...props} />
  </ActivityListPage>
);
export default ActivitySquareView;
