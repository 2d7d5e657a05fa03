import {hideApplyCertificationSuccessGuide} from '@/app/services/guide/guideActions';
import {isApplyCertificationSuccessGuideShowed} from '@/app/services/guide/guideSelectors';
import type {Injected} from '@/packages/common/Container';
import {fetchUserApprovingCount} from '@/packages/content/actions/groupApprovals';
import {fetchIsShowManageButton, getUserApprovingCount} from '@/packages/content/model/group/selectors';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

export const injectedProps = {
  /** Works that wait for the user's review. */
  approvingCount: getUserApprovingCount,
  /** Whether he reviews any. */
  isShowManageButton: fetchIsShowManageButton,
  /** The ids of those who saw the card about their certification. */
  isShowApplyCertification: isApplyCertificationSuccessGuideShowed,
};
export const injectedActions = {hideApplyCertificationSuccessGuide, fetchUserApprovingCount};

/** What the mine tab knows of the signed-in user, and what it can do. */
export interface MineProps extends ActiveUserGiven, Injected<typeof injectedProps, typeof injectedActions> {}
