import type {SceneProps} from '@/app/router/sceneTable';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {GroupListView} from './GroupListView';

const MOST = 30;

const GroupListWrapper = ({expiredFlag = false, ...props}: SceneProps['RECOMMEND_SPECIAL_COLUMN']) => (
  <GroupListContainer component={GroupListView} itemCnt={MOST} expiredFlag={expiredFlag} {...props} />
);
export default GroupListWrapper;
