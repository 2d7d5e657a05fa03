import {hideApplyCertificationSuccessGuide} from '@/app/services/guide/guideActions';
import {isApplyCertificationSuccessGuideShowed} from '@/app/services/guide/guideSelectors';
import {fetchIsShowManageButton, fetchUserApprovingCount, getUserApprovingCount} from '@/packages/content';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {MineCenterView} from './MineCenterView';

const injectedProps = {
  approvingCount: getUserApprovingCount,
  isShowManageButton: fetchIsShowManageButton,
  isShowApplyCertification: isApplyCertificationSuccessGuideShowed,
};
const injectedActions = {hideApplyCertificationSuccessGuide, fetchUserApprovingCount};

const MineCenter = () => (
  <ActiveUserContainer component={MineCenterView} injectedProps={injectedProps} injectedActions={injectedActions} />
);
export default MineCenter;
