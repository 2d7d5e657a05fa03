import {type ReactNode, useRef, useState} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {AlertBg} from '@/app/img';
import {ModalBox} from './ModalBox';
import {useOnPageChange} from './useOnPageChange';

export const ButtonTypes = {
  /** Shows the confirm button before the cancel button. */
  PUBLISH_MORE_PEOPLE_EDIT: 'publish_more_people_edit',
} as const;

export interface AlertDialogProps {
  headerText?: string;
  bodyText?: string;
  /** Renders the body instead of `bodyText`. */
  bodyView?: () => ReactNode;
  confirmText?: string;
  cancelText?: string;
  /** Called when the user confirms. The dialog closes first. */
  onConfirm?: () => void;
  onCancel?: () => void;
  /** Called when the dialog closes without a press on one of its buttons. */
  onClose?: () => void;
  /** Shows a single button with this label, which confirms. */
  footCustomizeText?: string;
  buttonType?: (typeof ButtonTypes)[keyof typeof ButtonTypes];
  hideButtons?: boolean;
  /** Neither the buttons nor gestures close the dialog. */
  disabledClose?: boolean;
  hide?: () => void;
  isOpen?: boolean;
  backdropPressToClose?: boolean;
  swipeToClose?: boolean;
  isDisabled?: boolean;
  animationDuration?: number;
}

export function AlertDialog({pageId, ...props}: AlertDialogProps & {pageId?: string}) {
  const {
    headerText = '小提示',
    bodyText,
    bodyView,
    hideButtons,
    disabledClose,
    hide,
    onConfirm,
    onCancel,
    onClose,
  } = props;
  const {backdropPressToClose, swipeToClose, animationDuration} = props;
  const isDisabled = props.isDisabled || disabledClose;
  const [isOpen, setOpen] = useState(Boolean(props.isOpen));
  const hasClosed = useRef(false);
  const close = () => {
    hasClosed.current = true;
    setOpen(false);
    hide?.();
  };
  const closeThen = (next?: () => void) => () => {
    if (!disabledClose) close();
    next?.();
  };
  const closeUnanswered = () => {
    // the closed dialog stays mounted: `onClose` must not be called when the user leaves the page later
    if (hasClosed.current) return;
    close();
    onClose?.();
  };
  useOnPageChange(pageId, closeUnanswered);
  return (
    <ModalBox
      isOpen={isOpen}
      backdropPressToClose={backdropPressToClose}
      swipeToClose={swipeToClose}
      isDisabled={isDisabled}
      animationDuration={animationDuration}
      onClose={closeUnanswered}
    >
      <View style={styles.card}>
        <View style={styles.header}>
          <Image source={AlertBg} style={styles.ground} />
          <Text style={styles.title}>{headerText}</Text>
        </View>
        <ScrollView
          style={styles.body}
          contentContainerStyle={styles.content}
          bounces={false}
          keyboardShouldPersistTaps="handled"
        >
          {bodyView ? bodyView() : <Text style={styles.text}>{bodyText}</Text>}
        </ScrollView>
        {!hideButtons && <Buttons {...props} onConfirm={closeThen(onConfirm)} onCancel={closeThen(onCancel)} />}
      </View>
    </ModalBox>
  );
}

function Buttons({footCustomizeText, buttonType, confirmText, cancelText, onConfirm, onCancel}: AlertDialogProps) {
  const confirm = <DialogButton key="confirm" labelText={confirmText ?? '确定'} onPress={onConfirm} />;
  const cancel = (
    <DialogButton
      key="cancel"
      labelText={cancelText ?? '取消'}
      onPress={onCancel}
      backgroundColor={Colors.bgColor}
      labelColor={Colors.text75}
    />
  );
  if (footCustomizeText) {
    return (
      <View style={[styles.buttons, styles.single]}>
        <DialogButton labelText={footCustomizeText} onPress={onConfirm} />
      </View>
    );
  }
  const isConfirmFirst = buttonType === ButtonTypes.PUBLISH_MORE_PEOPLE_EDIT;
  return <View style={styles.buttons}>{isConfirmFirst ? [confirm, cancel] : [cancel, confirm]}</View>;
}

interface DialogButtonProps {
  labelText?: string;
  onPress?: () => void;
  backgroundColor?: string;
  labelColor?: string;
}

export const DialogButton = ({
  labelText,
  onPress,
  backgroundColor = Colors.mainColor,
  labelColor = Colors.white,
}: DialogButtonProps) => (
  <TouchButton changeOpacity onPress={onPress && (() => onPress())} style={[styles.button, {backgroundColor}]}>
    <Text style={[styles.label, {color: labelColor}]}>{labelText}</Text>
  </TouchButton>
);

const RADIUS = 6;
const top = {borderTopLeftRadius: RADIUS, borderTopRightRadius: RADIUS};

const styles = StyleSheet.create({
  card: {width: 305, minHeight: 238, maxHeight: PAGE_HEIGHT - 80, borderRadius: RADIUS, backgroundColor: Colors.white},
  header: {...top, minHeight: 48, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.mainColor},
  ground: {...top, position: 'absolute', width: '100%', height: '100%'},
  title: {fontSize: 17, color: Colors.white},
  body: {flexGrow: 1, flexShrink: 1, minHeight: 140},
  content: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  text: {
    fontSize: 16,
    lineHeight: 20,
    marginHorizontal: 15,
    marginVertical: 20,
    textAlign: 'center',
    color: Colors.mainTextColor,
  },
  buttons: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    paddingTop: 10,
    paddingBottom: 20,
  },
  single: {justifyContent: 'center'},
  button: {width: 125, minHeight: 44, borderRadius: 4, alignItems: 'center', justifyContent: 'center'},
  label: {fontSize: 16},
});
