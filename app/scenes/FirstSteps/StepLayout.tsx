import {type ReactNode, useEffect} from 'react';
import {type ImageSourcePropType, StyleSheet, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {FormTextInput, type FormTextInputProps} from '@/app/components/form/FormTextInput';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {setStatusBar} from '@/app/router';
import {AccountHeader} from '../Account/AccountHeader';

interface StepLayoutProps {
  ground: ImageSourcePropType;
  label: string;
  /** All fields are filled in. */
  isReady: boolean;
  submitting: boolean;
  submit: () => void;
  children: ReactNode;
}

/** The layout of a new user's first steps. There is no back button. */
export function StepLayout({ground, label, isReady, submitting, submit, children}: StepLayoutProps) {
  useEffect(() => setStatusBar({isHide: true}), []);
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false}>
        <AccountHeader title="完善你的身份信息" height={HEADER} background={ground} />
        <View style={styles.form}>
          {children}
          <SubmitButton label={label} disabled={!isReady || submitting} onPress={submit} />
        </View>
      </FormScrollView>
      {submitting && <LoadingOverlay />}
    </View>
  );
}

/** A field that can't be typed in: a press opens a choice. */
export const ChoiceField = ({choose, ...props}: FormTextInputProps & {choose: () => void}) => (
  <FormTextInput
    {...props}
    editable={false}
    dropMuneCallBack={() => {
      hideKeyboard();
      choose();
    }}
  />
);

/** The height of the header picture when it is as wide as the page. */
const HEADER = PAGE_WIDTH * 0.4;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  form: {paddingTop: 28, paddingHorizontal: 30, paddingBottom: 28 + PAGE_PADDING_BOTTOM, gap: 16},
});
