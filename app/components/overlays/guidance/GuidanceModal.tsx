import {type ComponentType, useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {NAV_BAR_PADDING_TOP, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {MineCancel} from '@/app/img';
import {ChooseArticleTypeView} from '../ChooseArticleTypeView';
import {hideGuide} from '../DialogManager';
import {useKeyboardHeight} from '../keyboard';
import {ModalBox, type ModalBoxHandle, type ModalBoxProps} from '../ModalBox';
import {useOnPageChange} from '../useOnPageChange';
import {ApplyCertificationSuccessView} from './ApplyCertificationSuccessView';
import {CloseControl} from './CloseControl';
import {ActivityCard, guideCardStyle, PictureCard, TextCard} from './cards';
import {InviteCodeResultView} from './InviteCodeResultView';
import {LetterCard} from './LetterCard';
import {MedalView} from './MedalView';
import {guidanceContentOf, isReward} from './registry';
import type {GuidanceContentProps, GuidanceParams} from './types';

const contents: Record<string, ComponentType<GuidanceContentProps>> = {
  noImage: TextCard,
  showActivity: ActivityCard,
  AllBackground: MedalView,
  showDynamicLetter: LetterCard,
  chooseArticleType: ChooseArticleTypeView,
  apply_certification_success: ApplyCertificationSuccessView,
  invite_code: InviteCodeResultView,
};

const CLOSING_TIME = 300;

/** The modal for all guide cards; `guidanceType` selects the content. */
export function GuidanceModal({pageId, ...params}: GuidanceParams & {pageId?: string}) {
  const {guidanceType = '', sureBtn, cancelEvent, notHide, hideApplyCertificationSuccessGuide} = params;
  const box = useRef<ModalBoxHandle>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const keyboardHeight = useKeyboardHeight();
  useEffect(() => () => clearTimeout(timer.current), []);

  const onSure = () => {
    sureBtn?.();
    if (!notHide) hideGuide();
  };
  const onCancel = () => {
    cancelEvent?.();
    hideGuide();
  };
  const closeModal = () => {
    if (!box.current) return;
    box.current.animateClose();
    clearTimeout(timer.current);
    timer.current = setTimeout(hideGuide, CLOSING_TIME);
  };
  useOnPageChange(pageId, closeModal);
  // the system's back button does the same as the card's close button, which calls one of these two handlers
  const onBack = () => {
    cancelEvent?.();
    hideApplyCertificationSuccessGuide?.();
    closeModal();
  };
  const Content = contents[guidanceType] ?? guidanceContentOf(guidanceType) ?? PictureCard;
  return (
    <ModalBox ref={box} isOpen onClose={closeModal} onBack={onBack} {...boxOf(params, keyboardHeight, onCancel)}>
      <Content {...params} onSure={onSure} onCancel={onCancel} closeModal={closeModal} />
    </ModalBox>
  );
}

const hasOwnCloseButton = (type: string) =>
  isReward(type) || ['showDynamicLetter', 'apply_certification_success', 'chooseArticleType'].includes(type);

/** The heights of two cards with a text field, which are centred in the space above the keyboard. */
const heightsOverKeyboard: Record<string, number> = {reward_inputMoney: 283, reward_inputVerifyCode: 306};

function boxOf(params: GuidanceParams, keyboardHeight: number, onCancel: () => void): Partial<ModalBoxProps> {
  const {guidanceType = '', backdropPressToClose, swipeToClose, isDisabled} = params;
  const gestures = {backdropPressToClose, swipeToClose, isDisabled};
  if (guidanceType === 'AllBackground') {
    return {
      ...gestures,
      position: 'bottom',
      style: params.modalContainerStyle,
      backdropColor: '#2B95FE',
      backdropOpacity: 1,
      animationDuration: 0,
      backdropContent: <CloseControl picture={MineCancel} onPress={onCancel} style={styles.pageClose} />,
    };
  }
  const height = heightsOverKeyboard[guidanceType];
  return {
    ...gestures,
    animationDuration: params.animationDuration,
    position: params.position,
    top: height && (PAGE_HEIGHT - keyboardHeight - height) / 2,
    style: [guideCardStyle, params.modelStyle],
    corner: hasOwnCloseButton(guidanceType) ? undefined : <CloseControl onPress={onCancel} />,
  };
}

const styles = StyleSheet.create({
  pageClose: {
    position: 'absolute',
    top: NAV_BAR_PADDING_TOP + 10,
    right: 20,
    zIndex: 1000,
    paddingLeft: 15,
    paddingBottom: 15,
  },
});
