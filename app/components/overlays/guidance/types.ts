import type {ReactNode} from 'react';
import type {StyleProp, TextStyle, ViewStyle} from 'react-native';
import type {ImageType} from './GuidanceImageTypes';

export interface Medal {
  imgUrl?: string;
  name?: string;
  desc?: string;
  require?: string;
  applyCondition?: string;
  canApply?: boolean;
}

/** What the backend answered to an invite code. */
export interface InviteCodeParams {
  type?: 'group' | 'user' | (string & {});
  group?: {id?: string; subType?: string; name?: string; coverImage?: string; campus?: string};
  inviteCodeStatus?: number;
  activeUserId?: string;
}

export interface GuidanceParams {
  /** Chooses the content; the picture card without one. */
  guidanceType?: string;
  imageType?: ImageType;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  guidanceText?: string;
  /** The label of the main button. */
  nextText?: string;
  sureBtn?: () => void;
  /** The main button leaves the card open: `sureBtn` shows the next one in its place. */
  notHide?: boolean;
  cancelEvent?: () => void;
  otherLinkText?: () => ReactNode;
  data?: Medal;
  modelStyle?: StyleProp<ViewStyle>;
  modalContainerStyle?: StyleProp<ViewStyle>;
  position?: 'center' | 'top' | 'bottom';
  havePostActivityArticlePerm?: boolean;
  havePostSiteNotifyArticlePerm?: boolean;
  scrollToLike?: () => void;
  hideApplyCertificationSuccessGuide?: () => void;
  inviteCodeParams?: InviteCodeParams;
  backdropPressToClose?: boolean;
  swipeToClose?: boolean;
  isDisabled?: boolean;
  animationDuration?: number;
}

/** A content gets the card's parameters and the ways to end it. */
export interface GuidanceContentProps extends GuidanceParams {
  onSure: () => void;
  onCancel: () => void;
  /** With the closing animation. */
  closeModal: () => void;
}
