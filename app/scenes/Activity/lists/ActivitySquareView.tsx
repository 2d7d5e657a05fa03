import {ActivitySquareContainer, type ActivitySquareProps} from '../../Find/ActivitySquare';
import {ActivityListPage} from './ActivityListPage';

/** Lists all activities. The router opens the find page's tab instead, if there is one. */
const ActivitySquareView = (props: ActivitySquareProps) => (
  <ActivityListPage title={props.title ?? '活动广场'}>
    <ActivitySquareContainer {...props} />
  </ActivityListPage>
);
export default ActivitySquareView;
