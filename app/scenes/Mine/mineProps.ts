import {hideApplyCertificationSuccessGuide} from '@/app/services/guide/guideActions';
import {isApplyCertificationSuccessGuideShowed} from '@/app/services/guide/guideSelectors';
import type {InjectedViewProps} from '@/packages/common/Container';
import {fetchUserApprovingCount} from '@/packages/content/actions/groupApprovals';
import {fetchIsShowManageButton, getUserApprovingCount} from '@/packages/content/model/group/selectors';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

export const injectedProps = {
  /** Number of articles waiting for the user's review. */
  approvingCount: getUserApprovingCount,
  /** Whether the user reviews submissions. */
  isShowManageButton: fetchIsShowManageButton,
  /** The ids of the users who have seen the card about their certification. */
  isShowApplyCertification: isApplyCertificationSuccessGuideShowed,
};
export const injectedActions = {hideApplyCertificationSuccessGuide, fetchUserApprovingCount};

export interface MineProps
  extends ActiveUserProvidedProps,
    InjectedViewProps<typeof injectedProps, typeof injectedActions> {}
