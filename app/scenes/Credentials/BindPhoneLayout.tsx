import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

interface BindPhoneLayoutProps {
  title?: string;
  isBusy?: boolean;
  children: ReactNode;
}

/** The layout of the steps for binding a phone. */
export const BindPhoneLayout = ({title, isBusy, children}: BindPhoneLayoutProps) => (
  <View style={styles.page}>
    <FormScrollView bounces={false} contentContainerStyle={styles.content}>
      {children}
    </FormScrollView>
    <NavBar title={title} showLeftImage />
    {isBusy && <LoadingOverlay />}
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {paddingTop: NAV_BAR_HEIGHT + 30, paddingHorizontal: 30, paddingBottom: 30, gap: 16},
});
