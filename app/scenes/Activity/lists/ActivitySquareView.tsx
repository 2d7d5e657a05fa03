import {ActivitySquareContainer, type ActivitySquareProps} from '../../Find/ActivitySquare';
import {ActivityListPage} from './ActivityListPage';

/** All activities. Whoever opens it usually gets the same square on the find page. */
const ActivitySquareView = (props: ActivitySquareProps) => (
  <ActivityListPage title={props.title ?? '活动广场'}>
    <ActivitySquareContainer {...props} />
  </ActivityListPage>
);
export default ActivitySquareView;
