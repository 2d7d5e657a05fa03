import type {ReactNode} from 'react';
import type {StyleProp, TextStyle, ViewStyle} from 'react-native';
import type {GuidanceImageType} from './GuidanceImageTypes';

export interface Medal {
  imgUrl?: string;
  name?: string;
  desc?: string;
  require?: string;
  applyCondition?: string;
  canApply?: boolean;
}

/** The backend's response to an invite code, and the user who has entered the code. */
export interface InviteCodeParams {
  type?: 'group' | 'user' | (string & {});
  group?: {id?: string; subType?: string; name?: string; coverImage?: string; campus?: string};
  inviteCodeStatus?: number;
  activeUserId?: string;
}

export interface GuidanceParams {
  /** Selects the content; by default a `PictureCard`. */
  guidanceType?: string;
  imageType?: GuidanceImageType;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  guidanceText?: string;
  /** The label of the main button. */
  nextText?: string;
  sureBtn?: () => void;
  /** The main button doesn't close the card, because `sureBtn` shows the next card in its place. */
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

/** The props of a card's content: the parameters of the card, and functions to close it. */
export interface GuidanceContentProps extends GuidanceParams {
  onSure: () => void;
  onCancel: () => void;
  /** Closes the card with an animation. */
  closeModal: () => void;
}
