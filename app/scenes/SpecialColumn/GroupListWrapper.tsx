import type {SceneProps} from '@/app/router/sceneTable';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {GroupListView} from './GroupListView';

const MOST_GROUPS = 30;

const GroupListWrapper = ({expiredFlag = false, ...props}: SceneProps['RECOMMEND_SPECIAL_COLUMN']) => (
  <GroupListContainer component={GroupListView} itemCnt={MOST_GROUPS} expiredFlag={expiredFlag} {...props} />
);
export default GroupListWrapper;
