import type {SceneProps} from '@/app/router/sceneTable';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {TimelineDetailContent} from './TimelineDetailContent';

/** One entry of a timeline with its comments. */
const TimelineDetailView = ({statusId}: SceneProps['TIME_LINE_DETAIL']) => (
  <TimelineContainer component={TimelineDetailContent} statusId={statusId} fetchType="detail" />
);
export default TimelineDetailView;
