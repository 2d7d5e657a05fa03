import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';

type OfUser = (params: {userId: string}) => unknown;

/** What the mine tab knows of the signed-in user, and what it can do. */
export interface MineProps {
  isUserLogined: boolean;
  activeUserId?: string;
  activeUserInfo: UserInfoFields;
  activeUserDetail: UserDetailFields;
  /** Of this month; empty until it is loaded. */
  activeUserAchvInfo: {feedCount?: number; reviewCount?: number; integralRank?: number; integralValue?: number};
  editorRole: string;

  /** Works that wait for the user's review. */
  approvingCount?: number;
  /** Whether he reviews any. */
  isShowManageButton: boolean;
  /** The ids of those who saw the card about their certification. */
  isShowApplyCertification: readonly string[];

  fetchUserInfo: OfUser;
  fetchUserAchvDatas: OfUser;
  fetchUserApprovingCount: OfUser;
  hideApplyCertificationSuccessGuide: OfUser;
}
